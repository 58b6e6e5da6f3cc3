#pragma once

struct TriggerInfo;
void openPopup(const TriggerInfo& trigger);  // the window that a link, an NPC or a task leads to
