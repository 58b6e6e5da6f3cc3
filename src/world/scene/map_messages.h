#pragma once

void hearMapMessages();  // handles messages about maps and the objects on them
