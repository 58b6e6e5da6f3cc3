#pragma once

void hearFigureMessages();  // handles messages about players on the map: appearance, movement, mounts and levels
