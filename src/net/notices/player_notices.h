#pragma once

void registerPlayerNotices();  // announces achievements of other players with chat lines, captions and effects
