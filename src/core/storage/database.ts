/** Closes the database when a newer build in another window needs to upgrade it. */
export function closeOnUpgrade(database: IDBDatabase, handleClosed = () => {}): void {
  database.onversionchange = () => {
    database.close();
    handleClosed();
  };
}
