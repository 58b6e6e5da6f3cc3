#pragma once

struct AppOptions;
int play(const AppOptions& options);                        // from the first picture to the last; the exit code
