#pragma once

void registerFightMessages();  // handles messages about attacks, buffs and drops
