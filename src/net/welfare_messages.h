// Gifts, timed events, the two wheels that others read, and the leaderboards.
#pragma once

void hearWelfareMessages();
