#pragma once

void addCommonChecks();  // of the models that every role has: skills, the points of the day, exchanges, items to offer
