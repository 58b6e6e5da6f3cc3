#pragma once
// The rules for what players can claim in the promotions, shared by the pages of the promotions and their red dots.
#include <vector>

#include "data/static/activities/open_template.h"
#include "data/static/goods/exchange_template.h"

int64_t countedGold(const OpenTemplateInfo& row);         // gold bought or spent since the activity of this row began
int64_t claimableGiftCount(const OpenTemplateInfo& row);  // how often a gift for buying or spending gold can be claimed now
bool isStageReached(const OpenTemplateInfo& row);
bool isGoalReached(const OpenTemplateInfo& row, int tier);  // `tier` is counted from 1
bool isTitleEarned(const OpenTemplateInfo& row);
bool canAfford(const ExchangeTemplateInfo& recipe);

std::vector<int> stageGoalKinds();
void requestStageGoals();

int claimableCount(int showType);
bool canExchangeOperatorOffer();
