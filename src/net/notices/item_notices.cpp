// Writes the texts that announce what players have found, forged, bought or been given.
#include "core/texts.h"
#include "core/trigger_type.h"
#include "core/words.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/welfare/consumen_gift_template.h"
#include "engine/base/find.h"
#include "net/notices/notice_line.h"
#include "ui/kit/text/wording.h"

namespace {

constexpr int PLAIN_BOX_ID = 160314;
constexpr int FIRST_NUGGET_ID = 160440, LAST_NUGGET_ID = 160443;  // the most valuable finds of gold washing

// Returns the text for `kind`, which is counted from 1; "" if there is none.
std::string kindText(int kind, const std::vector<std::string_view>& keys) {
  // For a kind outside the list findNth returns null, so callers can pass the server's number
  // unchecked.
  auto* key = findNth(keys, kind);
  return key ? texts(*key) : "";
}

// A link to this particular item. A tap on the link asks the server for the item's data.
std::string pieceLink(const PlayerNotice& notice, NoticeLine& line) {
  // The user id and goodsId go along because the name and template id alone cannot tell this piece
  // from others of the same kind. The order of the fields is part of the link's format.
  return formatText("{7$2002$0$%s$%s$%s$%s$%s}", line.goods(notice.templateId).name, notice.player.userId, notice.goodsId,
                    notice.templateId, notice.stage);
}

std::string furnaceAdvance(const PlayerNotice& notice, NoticeLine& line) {
  return texts("PlayerNoticeUtils.text17", line.playerLink(),
               kindText(notice.stage, {"GoodsTemplateInfo.text5", "GoodsTemplateInfo.text6", "GoodsTemplateInfo.text7"}),
               pieceLink(notice, line), line.panelLink("PlayerNoticeUtils.text16", TriggerEventType::furnaceAdvance));
}

std::string washGold(const PlayerNotice& notice, NoticeLine& line) {
  std::string items;
  for (auto& each : notice.goods) {
    std::string colour = line.colour(each.templateId);
    bool isNugget = each.templateId >= FIRST_NUGGET_ID && each.templateId <= LAST_NUGGET_ID;
    // A nugget is assigned, not appended, so it replaces the items listed before it, while later
    // items are added behind it. The list A, nugget, B gives the nugget's text, then "、" and B.
    if (isNugget) items = texts("PlayerNoticeUtils.text2", colour, each.count);
    else items += formatText("%s[%s]%s[-]*%s", items.empty() ? "" : "、", colour, line.goods(each.templateId).name, each.count);
  }
  return texts("PlayerNoticeUtils.text4", line.name, items, texts("PlayerNoticeUtils.text3"));
}

// Only these four exact amounts are announced. Another amount, such as 9000, gives an empty text
// and so no chat line.
std::string washGoldPoolText(int amount) {
  switch (amount) {
    case 5000: return texts("PlayerNoticeUtils.text12");
    case 8000: return texts("PlayerNoticeUtils.text13");
    case 10000: return texts("PlayerNoticeUtils.text14");
    case 15000: return texts("PlayerNoticeUtils.text15");
  }
  return "";
}

// Gives a label to equipment with a stage from 1 to 45 and "" to anything else, so callers can put
// it before the name without a check.
std::string stageLabel(const GoodsTemplateInfo& goods, int stage) {
  constexpr int MAX_STAGE = 45;
  bool hasStage = CategoryType::IsFiveEquip(goods.categoryId) && stage >= 1 && stage <= MAX_STAGE;
  return hasStage ? stageText(stage) : "";
}

std::string openBoxText(const PlayerNotice& notice, NoticeLine& line) {
  auto& item = line.goods(notice.templateId);
  // `head` is given the item's colour, and the "[-]" in the last return closes it. The plain box
  // has its own wording, which leaves out the stage label and takes name and count separately.
  std::string head = texts("PlayerNoticeUtils.text50", line.name, line.goods(notice.boxId).name, line.colour(notice.templateId));
  std::string strength = notice.strength > 0 ? formatText("+%s", notice.strength) : " ";
  if (notice.boxId == PLAIN_BOX_ID) return texts("PlayerNoticeUtils.text51", head, item.name, notice.count, strength);
  return formatText("%s%s%s%s[-]!", head, stageLabel(item, notice.stage), withCount(item.name, notice.count), strength);
}

std::string firstRewardText(const PlayerNotice& notice, NoticeLine& line) {
  std::string links;
  for (auto& each : notice.goods) {
    auto& goods = line.goods(each.templateId);
    // Equipment shows its stage and name but no count; other items are written with their count. A
    // strength above 0 stands before the link, not inside it.
    bool hasStage = CategoryType::IsFiveEquip(goods.categoryId);
    links += each.strength > 0 ? formatText("[0xFF9900]+%s[-]", each.strength) : " ";
    // The description is a temporary string that lives until goodsLink has returned, which
    // suffices because goodsLink formats it into its own result.
    links += line.goodsLink(each.templateId, hasStage ? stageLabel(goods, each.stage) + goods.name : withCount(goods.name, each.count));
  }
  return texts("PlayerNoticeUtils.text52", line.name, links.empty() ? " " : links);
}

// Leaves out items that the client does not know.
std::string newServerGift(const PlayerNotice& notice, NoticeLine& line) {
  // The loop asks the table directly instead of line.goods, which would set hasUnknownRow and
  // suppress the whole notice because of one unknown item.
  std::string items;
  for (auto& each : notice.goods)
    if (auto* goods = allTemplates::goodsTemplateList->getTemplate(each.templateId))
      items += (items.empty() ? "" : "，") + withCount(goods->name, each.count);
  return texts("PlayerNoticeUtils.text97", line.name, items);
}

// Turns the items of a table row into the form that colouredItems takes. A null row is marked by
// rowOrEmpty and gives an empty list. `Row` needs an itemList whose entries have a templateId and
// a count.
template <class Row>
std::vector<PlayerNotice::Goods> itemsOf(const Row* row, NoticeLine& line) {
  std::vector<PlayerNotice::Goods> items;
  for (auto& entry : line.rowOrEmpty(row).itemList) items.push_back({entry.templateId, static_cast<int>(entry.count)});
  return items;
}

std::string spendingGiftText(const PlayerNotice& notice, NoticeLine& line) {
  // The notice carries the id of a gift here, not of an item.
  auto* gift = allTemplates::consumenGiftTemplateList->getTemplate(ConsumenGiftTemplateInfo::spending, notice.templateId);
  std::string items;
  for (auto& each : itemsOf(gift, line)) {
    auto& name = line.goods(each.templateId).name;
    // Both branches pass on the list so far as the last argument; the plain one puts the new item
    // in front of it. A count of 25000 is given as 2.5, while exactly 10000 still takes the plain
    // branch.
    if (each.count > 10000) items = texts("PlayerNoticeUtils.text80", name, each.count * 0.0001, items);
    else items = formatText("%s  %s", withCount(name, each.count), items);
  }
  return texts("PlayerNoticeUtils.text81", line.name, items);
}

// Serves the two shop notices, in which notice.templateId is the id of an offer. The items to name
// come from the offer's row.
template <class List>
std::string purchaseText(std::string_view key, const Table<List>& offers, const PlayerNotice& notice, NoticeLine& line) {
  return texts(key, line.playerLink(), line.colouredItems(itemsOf(offers->getTemplate(notice.templateId), line)));
}

std::string bestRedPacketText(const PlayerNotice& notice, NoticeLine& line) {
  // 9999 is written out in full, while 25000 is given to the text as 2.5.
  std::string amount = notice.value > 9999 ? texts(Word::inTenThousands, notice.value * 0.0001) : std::to_string(notice.value);
  // Kinds 1, 2 and 3 name the currency in this order; another kind leaves the amount without one.
  std::string money = kindText(notice.kind, {Word::diamonds, "PlayerNoticeUtils.text103", Word::copper});
  return texts("PlayerNoticeUtils.text102", line.name, amount + money);
}

// Returns "" for the codes of the other writers, so writeItemNotice can append the result for
// every notice.
std::string itemMessage(const PlayerNotice& notice, NoticeLine& line) {
  constexpr auto SHORT_COUNTS = NoticeLine::Counts::InTenThousands;
  switch (notice.code) {
    case NoticeCode::furnaceStrength:
      return texts("PlayerNoticeUtils.text1", line.playerLink(), pieceLink(notice, line), notice.value, texts("PlayerNoticeUtils.text20"));
    case NoticeCode::furnaceAdvance: return furnaceAdvance(notice, line);
    case NoticeCode::washGoldNotice: return washGold(notice, line);
    case NoticeCode::washGoldNumNotice: return washGoldPoolText(notice.value);
    case NoticeCode::openBoxNotice: return openBoxText(notice, line);
    case NoticeCode::firstRewardNotice: return firstRewardText(notice, line);
    case NoticeCode::yichuiReawardNotice: return texts("PlayerNoticeUtils.text53", line.name);
    case NoticeCode::xinfukuizeng: return newServerGift(notice, line);
    case NoticeCode::getOrangeCrystal: return texts("PlayerNoticeUtils.text56", line.name, line.second);
    case NoticeCode::yuanbaoZhuanpan:
      // The colour is fixed here and does not follow the item's quality.
      return texts("PlayerNoticeUtils.text66", line.name, ColorType::ITEMCOLOR4_STR, line.goods(notice.templateId).name, notice.count);
    case NoticeCode::consumenNotice: return spendingGiftText(notice, line);
    case NoticeCode::shenMiShopNotice:
      return purchaseText("PlayerNoticeUtils.text84", allTemplates::mysticalShopTemplateList, notice, line);
    case NoticeCode::vipScoreMallNotice: return purchaseText("PlayerNoticeUtils.text85", allTemplates::vipMallTemplateList, notice, line);
    case NoticeCode::growUpPlanNotice: return texts("PlayerNoticeUtils.text86", line.name, line.colouredItems(notice.goods, SHORT_COUNTS));
    case NoticeCode::combinedZhuanpanNotice:
      return texts("PlayerNoticeUtils.text87", line.name, line.colouredItems(notice.goods, SHORT_COUNTS));
    case NoticeCode::farmHarvest:
      return texts("PlayerNoticeUtils.text98", line.name,
                   kindText(notice.kind, {"SeedShopPanel.text1", "SeedShopPanel.text2", "SeedShopPanel.text3"}));
    case NoticeCode::sendRedPakectInfo:
      return texts("PlayerNoticeUtils.text101", line.name, notice.value, kindText(notice.kind, {"PlayerNoticeUtils.text104", Word::guild}));
    case NoticeCode::getBestRedPakectInfo: return bestRedPacketText(notice, line);
    default: return "";
  }
}

}  // namespace

void writeItemNotice(const PlayerNotice& notice, NoticeLine& line) { line.message += itemMessage(notice, line); }
