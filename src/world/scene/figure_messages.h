#pragma once

void registerFigureMessages();  // handles messages about players on the map: appearance, movement, mounts and levels
