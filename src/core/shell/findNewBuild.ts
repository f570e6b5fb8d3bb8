/**
 * Is there a newer build than this page's? The server then no longer has the files that the page hasn't loaded yet, and
 * only a reload helps.
 */
export async function findNewBuild(): Promise<boolean> {
  try {
    const { UpdaterStore } = await import("./UpdaterStore");
    await UpdaterStore.checkForUpdates(true);
    return UpdaterStore.updateInfo.web.available;
  } catch (error) {
    console.error("Failed to check for updates", error);
    return false;
  }
}
