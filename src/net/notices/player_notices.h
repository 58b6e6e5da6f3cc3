#pragma once

void hearPlayerNotices();  // announces achievements of other players with chat lines, captions and effects
