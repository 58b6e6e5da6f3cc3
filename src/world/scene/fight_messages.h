#pragma once

void hearFightMessages();  // handles messages about attacks, buffs and drops
