// Handles the messages about gifts, timed events, the leaderboards, and the two wheels of fortune whose data other features use.
#pragma once

void registerWelfareMessages();
