/*
 * Combines the values of one item with the row of its template table to answer questions about its
 * name, quality, use and combat power. The row is looked up when the template id is set, and it
 * stays null for an unknown id, so the methods test it before they read from it. fight() computes
 * combat power afresh and splits the work between ordinary equipment and companion equipment,
 * while resetScore() stores a result in `score`. Cooldowns are looked up in the item list by
 * category, so using one item also blocks the others of its category.
 */
#include "data/model/goods/goods_info.h"

#include <algorithm>
#include <cmath>

#include "core/events/goods.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/companions/five_equip_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/gem_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "protocol/gems.h"
#include "protocol/items.h"

// The template id is set in the body, because that also looks up the row. The score and the gem
// level keep their default of 0 here.
GoodsInfo::GoodsInfo(const GoodsRecord& record)
    : goodsId(record.goodsId),
      isBind(record.isBind),
      strengthLevel(record.strengthLevel),
      stage(record.stage),
      strengthTimes(record.strengthTimes),
      count(record.count),
      position(record.position),
      date(record.date),
      vaildDate(record.validDate) {
  setTemplateId(record.templateId);
}

// The id is kept even if it has no row, so searches by template id still find the item.
void GoodsInfo::setTemplateId(int id) {
  templateId_ = id;
  template_ = allTemplates::goodsTemplateList->getTemplate(id);
  if (!template_) logOnce(formatText("goods %s", id), formatText("找不到物品模板数据:%s", id));
}

CategoryType::Category GoodsInfo::getCategoryId() const { return template_ ? template_->categoryId : CategoryType::Category{}; }

// The stage raises the quality except for companion equipment: quality 3 at stage 2 gives 5, but a
// companion piece stays at 3.
int GoodsInfo::getQuality() const {
  if (!template_) return 0;
  return template_->quality + (CategoryType::IsFiveEquip(template_->categoryId) ? 0 : stage);
}

// Ordinary equipment asks for a stage name even at stage 0, companion equipment gets a prefix only
// from stage 1 on, and other items get none. Strength level 0 adds no suffix.
std::string GoodsInfo::getFullName() const {
  if (!template_) return "";
  std::string name;
  if (CategoryType::IsEquip(template_->categoryId)) name = FurnaceAdvanceTemplateList::getStageName(stage);
  if (CategoryType::IsFiveEquip(template_->categoryId) && stage > 0) name = stageText(stage);
  name += template_->name;
  return strengthLevel > 0 ? name + "+" + std::to_string(strengthLevel) : name;
}

// Only ordinary equipment takes its stage into account for the colour. The closing mark ends the
// colour, so text appended by a caller is not tinted.
std::string GoodsInfo::getColorName() const {
  int quality = 0;
  if (template_) quality = CategoryType::IsEquip(template_->categoryId) ? getQuality() : template_->quality;
  return "[" + std::string(ColorType::getColorStrByQuality(quality)) + "]" + getFullName() + "[-]";
}

// The first test lets items without an expiry date pass. An item counts as expired as soon as 0
// seconds are left.
bool GoodsInfo::outOfDate() const { return vaildDate > ServerTime::never && secondsUntil(vaildDate) <= 0; }

// A level equal to the required one is enough, and a required sex of 0 admits both.
bool GoodsInfo::getCanUse() const {
  if (!template_ || outOfDate() || template_->needLevel > selfInfo().level) return false;
  bool isForSex = template_->needSex == 0 || template_->needSex == selfInfo().sex;
  return isForSex && isForCareer(template_->needCareer);
}

bool GoodsInfo::getIsInCd() const {
  return template_ && template_->coolDown > 0 &&
         serverMs() - models::goodsInfoList->getGoodsLastUseTime(template_->categoryId) <= template_->coolDown;
}

// With a cooldown of 5000 ms, a use 2000 ms ago leaves 3000. A use 8000 ms ago would give -3000
// and is raised to 0.
int64_t GoodsInfo::getCdTimeMS() const {
  if (!template_) return 0;
  int64_t passed = serverMs() - models::goodsInfoList->getGoodsLastUseTime(template_->categoryId);
  return std::max<int64_t>(0, template_->coolDown - passed);
}

// The lock lives only in this object. When the server sends the position again, the list creates a
// new, unlocked object.
void GoodsInfo::setLock(bool lock) {
  isClientLock_ = lock;
  dispatch(GlobalEventType::playerInfo_goodsLock);
}

// Only the sum of the gem levels is known. The slots are upgraded in turn, so the sum determines the level of each slot.
int GoodsInfo::getBaoshiLevel(int gemNumber) const {
  if (position >= GlobalData::EQUIPMENT_CAPCITY || gemNumber < 1 || gemNumber > SlotGems::GEM_COUNT) return 0;
  // A total of 7 over three gems gives (7+3-1)/3 = 3, (7+3-2)/3 = 2 and (7+3-3)/3 = 2, which add
  // up to 7 again. The sum is widened first so that a huge total cannot overflow.
  return static_cast<int>((int64_t{baoshiLevel_} + SlotGems::GEM_COUNT - gemNumber) / SlotGems::GEM_COUNT);
}

void GoodsInfo::resetScore() { resetScore(selfInfo().level); }

// The score is a snapshot: a later change of strength, stage or gems does not show in it until the
// next call.
void GoodsInfo::resetScore(int level) { score = fight(level, true); }

double GoodsInfo::fight(int level, bool withGems) const {
  auto category = getCategoryId();
  // The sum is rounded down once at the end, so the fractions of the single properties still add
  // up.
  if (CategoryType::IsEquip(category)) return std::floor(equipFight(level, withGems));
  return CategoryType::IsFiveEquip(category) ? fiveEquipFight() : 0;
}

// Needs a template, which fight() ensures by testing the category first. An item without
// properties returns 0 before its gems are looked at.
double GoodsInfo::equipFight(int level, bool withGems) const {
  auto propertys = template_->equipPropertys(level);
  if (propertys.empty()) return 0;
  auto* strength =
      strengthLevel > 0 ? allTemplates::strengthPropertyTemplateList->getTemplate(template_->categoryId, strengthLevel) : nullptr;
  auto advanced = [this](double value) { return allTemplates::furnaceAdvanceTemplateList->raisedByStage(value, stage); };
  double sum = 0;
  for (size_t i = 0; i < propertys.size(); ++i) {
    // The bonus is matched by index and not by property id, so both tables must list the
    // properties in the same order.
    double bonus = strength ? propertyAt(strength->propertyAdd, i) : 0;
    // The stage raises the base value and the strength bonus separately, before they are added.
    sum += PropertyType::fightCalculate(propertys[i].propertyId, advanced(propertys[i].propertyValue) + advanced(bonus));
  }
  if (!withGems) return sum;
  // The gems belong to the slot, so the kind of property follows from the position. Only the first
  // property of each gem counts.
  for (int gemNumber = 1; gemNumber <= SlotGems::GEM_COUNT; ++gemNumber) {
    auto* gem = allTemplates::baoshiTemplateList->getGem(position, getBaoshiLevel(gemNumber));
    if (gem && !gem->propertys.empty())
      sum += PropertyType::fightCalculate(allTemplates::baoshiTemplateList->getPropertyId(position), gem->propertys[0].propertyValue);
  }
  return sum;
}

double GoodsInfo::fiveEquipFight() const {
  auto* piece = allTemplates::fiveEquipTemplateList->getTemplate(template_->companionPieceId());
  // The leading colons are needed, because the method of the same name would otherwise hide the
  // free function.
  return piece ? ::fiveEquipFight(piece->companion(), stage, piece->place) : 0;
}

// Copies what determines name and combat power. The unique id, count, binding, dates, score and
// lock keep their defaults, so the clone does not stand for an owned item.
Ref<GoodsInfo> GoodsInfo::getClone() const {
  auto clone = make<GoodsInfo>(templateId_);
  clone->position = position;
  clone->strengthLevel = strengthLevel;
  clone->stage = stage;
  clone->baoshiLevel_ = baoshiLevel_;
  return clone;
}
