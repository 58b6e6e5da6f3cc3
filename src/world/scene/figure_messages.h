#pragma once

void hearFigureMessages();  // how players on the map change: their looks, moves, mounts and levels
