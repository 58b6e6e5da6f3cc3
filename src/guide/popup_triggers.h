#pragma once

struct TriggerInfo;
void openPopup(const TriggerInfo& trigger);  // opens the window that a link, an NPC or a task leads to
