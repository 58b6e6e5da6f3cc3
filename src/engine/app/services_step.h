#pragma once
// What the application asks of the services around its frames. Game code never includes this.
struct AppOptions;

void startServices(const AppOptions& options);  // before anything is read: folders, crash handler, sound
void stepServices(bool waitForLoads);           // step 3: finished loads, HTTP replies, updater and SDK callbacks
void pauseServices(bool paused);                // a phone puts the program into the background, and back
void stopServices();                            // writes storage, ends the workers, drops what still waits
