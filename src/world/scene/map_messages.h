#pragma once

void registerMapMessages();  // handles messages about maps and the objects on them
