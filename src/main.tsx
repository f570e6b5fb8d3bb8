import "./uikit/styles/base.css";
import { startApp } from "./app/start/startApp";

void startApp();
