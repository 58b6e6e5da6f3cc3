#pragma once

void leaveRole();  // log-out or a lost connection: closes all windows, then empties all data
