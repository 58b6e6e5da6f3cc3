#pragma once

void leaveRole();  // on log-out or a lost connection: closes all windows, then clears all data
