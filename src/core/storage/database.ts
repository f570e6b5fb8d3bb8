/** A newer build in another window can't open its version of a database as long as this one has it open. */
export function giveWay(database: IDBDatabase, handleClosed = () => {}): void {
  database.onversionchange = () => {
    database.close();
    handleClosed();
  };
}
