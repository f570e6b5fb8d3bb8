import "./uikit/base.css";
import { startApp } from "./app/startApp";

void startApp();
