#pragma once

void hearMapMessages();  // what the server tells about maps and who is on them
