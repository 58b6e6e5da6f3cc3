/*
 * Collects what one notice will show and builds the phrases that the writers put into it. The
 * lookups here go through rowOrEmpty, so the wording does not meet a null row, and a single
 * missing row marks the whole notice. Links and colours are written as markup inside the strings.
 */
#include "net/notices/notice_line.h"

#include "core/markup.h"
#include "core/texts.h"
#include "core/trigger_type.h"
#include "data/model/hero/player_info.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/world/monster_template.h"
#include "ui/kit/text/chat_line.h"
#include "ui/kit/text/wording.h"

// notice_ is a reference, so the notice must outlive this object.
NoticeLine::NoticeLine(const PlayerNotice& notice)
    : name(escapeMarkup(notice.name)), second(escapeMarkup(notice.second)), third(escapeMarkup(notice.third)), notice_(notice) {}

std::string NoticeLine::playerLink() const {
  // The shared playerLink takes a player object, so a temporary one is filled with the four values
  // that the notice carries.
  auto player = make<BasePlayerInfo>();
  player->serverId = notice_.player.serverId;
  player->userId = notice_.player.userId;
  player->nick = notice_.player.nick;
  player->career = notice_.player.career;
  return ::playerLink(*player);
}

const GoodsTemplateInfo& NoticeLine::goods(int64_t templateId) {
  return rowOrEmpty(allTemplates::goodsTemplateList->getTemplate(templateId));
}

const MonsterTemplateInfo& NoticeLine::monster() { return rowOrEmpty(allTemplates::monsterTemplateList->getTemplate(notice_.monsterId)); }

std::string NoticeLine::colour(int64_t templateId) { return std::string(ColorType::getColorStrByQuality(goods(templateId).quality)); }

std::string NoticeLine::goodsLink(int templateId, std::string_view description) {
  return formatText("{7$2003$0$%s$%s$0}", description.empty() ? goods(templateId).name : description, templateId);
}

std::string NoticeLine::colouredItems(const std::vector<PlayerNotice::Goods>& list, Counts counts) {
  std::string items;
  for (auto& each : list) {
    bool isShortened = counts == Counts::InTenThousands;
    std::string count = isShortened ? amountText(each.count, ALL_DECIMALS, Shorten::aboveTenThousand) : std::to_string(each.count);
    // Each item goes in front, with a separator if others follow it: A and then B give "B、A".
    items.insert(
        0, formatText("[%s]%s[-]%s", colour(each.templateId), withCount(goods(each.templateId).name, count), items.empty() ? "" : "、"));
  }
  return items;
}

std::string NoticeLine::panelHead(TriggerEventType::Action popup) { return formatText("%s$%s$0$", TriggerEventType::popup, popup); }

std::string NoticeLine::panelLink(std::string_view wrapperKey, TriggerEventType::Action popup) {
  return popup ? texts(wrapperKey, panelHead(popup)) : "";
}
