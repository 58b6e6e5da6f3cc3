#pragma once

void hearFightMessages();  // blows and what they did, buffs, what the fallen leave behind
