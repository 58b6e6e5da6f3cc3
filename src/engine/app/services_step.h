#pragma once
// Starts, steps and stops the engine's services, such as files, sound and HTTP. For the application only; game code never includes this.
struct AppOptions;

void startServices(const AppOptions& options);  // call it before any file is read; sets up folders, crash handler, settings and sound
void stepServices(bool waitForLoads);           // in each frame: finished loads, HTTP replies, sound, updater and SDK callbacks
void pauseServices(bool paused);                // for a phone that moves the program to the background or back
void stopServices();                            // writes the settings, ends the background threads, drops pending work
