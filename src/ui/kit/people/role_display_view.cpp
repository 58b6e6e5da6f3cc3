/*
 * Shows a player's equipment, figure, gems, combat value and VIP level, for the own hero or
 * somebody else. The constructor builds the cells, figure and buttons, then fills them through the
 * update methods. For the own player these methods are also registered as event listeners, so the
 * view stays current; for others it keeps what it showed at first. The figure is drawn from look_,
 * a separate CharacterInfo that updateLook() fills from the player's data, while strength_ is
 * collected by updateEquips() and used by the strength tip.
 */
#include "ui/kit/people/role_display_view.h"

#include "core/events/goods.h"
#include "core/events/outfits.h"
#include "core/events/player.h"
#include "core/events/recharge.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/hero/career_type.h"
#include "data/static/welfare/vip_template.h"
#include "engine/base/find.h"
#include "ui/kit/cells/baggage_equip_grid.h"
#include "ui/kit/figures/base_character.h"
#include "ui/tips/forge_tips.h"
#include "ui/tips/template_tips.h"
#include "ui/tips/tips_manager.h"

using namespace GlobalEventType;

RoleDisplayView::Player RoleDisplayView::Player::own(std::function<void(const Ref<GoodsInfo>& piece)> takeOff) {
  return {Ref<FigurePlayerInfo>(&selfInfo()),          models::goodsInfoList->getGoodsList(),           *models::baoshiInfo,
          Ref<FashionInfo>(models::fashionInfo.get()), Ref<FootPrintInfo>(models::footPrintInfo.get()), std::move(takeOff)};
}

RoleDisplayView::RoleDisplayView(Player player, std::string_view background) : View("RoleDisplayView"), player_(std::move(player)) {
  showArt("roleBg", background);
  // Must come before updateEquips(), which uses the pointers in cells_ and the captions made here.
  addCells();
  addFigure();
  addButtons();
  updateEquips();
  updateGems();
  updateCombat();
  updateVip();
  // The listeners are attached to the models of the own player, so they would bring no news of
  // anyone else.
  if (isSelf(player_.info->userId)) followOwnPlayer();
}

void RoleDisplayView::hideName() {
  for (auto name : {"nameCon", "renameBtn", "changeProfessionBtn"}) show(name, false);
}

void RoleDisplayView::hideVip() {
  for (auto name : {"vipImage", "vipLevel", "info_btn"}) show(name, false);
}

void RoleDisplayView::addCells() {
  using namespace CategoryType;
  bool isOwn = isSelf(player_.info->userId);
  auto showTip = [this, isOwn](const Ref<GoodsInfo>& piece) {
    // The tip type depends on whose equipment it is, the level on the player shown, not on the one
    // looking.
    globalManager.tipsManager->showGoods(piece, isOwn ? GoodsTipType::EQUIP : GoodsTipType::OTHER_TIP, player_.info->level);
  };
  for (Category category : {SHOUDER, CLOTH, CUFF, CAESTUS, AMULET, WEAPON, BANGLE, RING, NECKLACK, FABAO}) {
    int slot = getEquipPlace(category);
    auto holder = formatText("equipCell%s", slot);
    auto caption = make<Label>();  // visible while the equipment slot is empty
    caption->anchor(0.5f, 0.5f);
    caption->text(getCategoryName(category));
    caption->tint(palette::clay);
    // updateEquips() finds the caption by this name, under the path of its holder.
    caption->name("caption");
    at<Widget>(holder).add(*caption);
    auto& cell = put<BaggageEquipGrid>(holder, showTip, player_.takeOff);
    // Fits the cell to its holder with a margin: a holder as wide as SIZE + 8 gives scale 1.
    cell.scale(at<Widget>(holder).size().w / (BaseGrid::SIZE + 8));
    cells_[slot] = &cell;
  }
}

void RoleDisplayView::addFigure() {
  // Fills look_ before the figure is created from it, so the figure does not start with an empty
  // appearance.
  updateLook();
  auto& figure = put<BaseCharacter>("character", look_, BaseCharacter::Near);
  figure.scale(1.5f);
  figure.show(DirectType::bottom);
}

void RoleDisplayView::addButtons() {
  onTap("info_btn", [this] { showVipTip(); }, Click::Silent);
  onTap("strengthTipBtn", [this] { globalManager.tipsManager->open<EquipStrengthTip>(strength_); }, Click::Silent);
  onTap("jewelAdditionTipBtn", [this] { globalManager.tipsManager->open<BaoshiAdditionTip>(player_.gems); }, Click::Silent);
  onTap("bagBtn1", [this] { showVipPrivileges(); });
  // The career is read when the button is tapped, so a change of profession in the meantime is
  // taken into account.
  onTap("bagBtn2",
        [this] { modules().open(scene_showFashionPanel, player_.fashion, CareerType::getCareer(look_->career), player_.info->userId); });
  onTap("bagBtn3", [this] { modules().open(scene_showFootPrintPanel, player_.footPrints, player_.info->userId); });
  set("renameBtn", texts(Word::rename));
  set("changeProfessionBtn", texts("RoleDisplayView.text14"));
  onTap("renameBtn", [] { modules().open(scene_showRenamePanel); });
  onTap("changeProfessionBtn", [] { modules().open(scene_showChangeProfessionPanl); });
}

void RoleDisplayView::followOwnPlayer() {
  selfInfo().addEventListener(playerInfo_combat, &RoleDisplayView::updateCombat, this);
  selfInfo().addEventListener(playerInfo_vip, &RoleDisplayView::updateVip, this);
  // The name is written by updateVip() too, so a new nick uses the same handler.
  selfInfo().addEventListener(playerInfo_changeNick, &RoleDisplayView::updateVip, this);
  selfInfo().characterInfo->addEventListener(playerInfo_style, &RoleDisplayView::updateLook, this);
  models::goodsInfoList->addEventListener(playerInfo_equipmentUpdate, &RoleDisplayView::updateEquips, this);
  models::baoshiInfo->addEventListener(playerInfo_baoshiUpdate, &RoleDisplayView::updateGems, this);
}

void RoleDisplayView::updateEquips() {
  // The list is rebuilt from scratch; otherwise pieces taken off would still count and the others
  // would be counted twice.
  strength_.equipList.clear();
  for (int slot = 0; slot < BaoshiInfo::EQUIPMENT_SLOT_COUNT; ++slot) {
    auto piece = valueAt(player_.equipment, slot);
    // Empty slots are passed on as well, so that a cell does not keep showing a piece that was
    // taken off. Each slot below EQUIPMENT_SLOT_COUNT needs a cell from addCells().
    cells_[slot]->setGoodsInfo(piece, player_.info->level);
    show(formatText("equipCell%s/caption", slot), !piece);
    // A HUIZHANG piece appears in its cell but does not count towards the strength level.
    if (piece && piece->getCategoryId() != CategoryType::HUIZHANG) strength_.equipList.push_back(piece);
  }
  strength_.update();
  set("strengthLabel", strength_.strengthLevel);
}

// A negative level is shown as 0.
void RoleDisplayView::updateGems() { set("jewelAdditionLabel", std::max(0, player_.gems.getAdditionLevel())); }

void RoleDisplayView::updateCombat() { set("fightLabel", player_.info->combat); }

void RoleDisplayView::updateVip() {
  constexpr int MAX_BADGE_LEVEL = 15;  // levels 1 to 5 share one, 6 and 7 the next one, and so on
  int level = player_.info->vipLevel;
  set("nameLabel", player_.info->nick);
  set("vipLevel", level);
  show("vipImage", level > 0);
  show("vipLevel", level > 0);
  // Level 5 gives 5 / 2 - 1 = 1, level 6 gives 2 and level 15 gives 6. The maximum is needed for
  // levels 1 to 3, where the result is below 1. Outside 1 to 15 the button keeps its picture.
  if (level >= 1 && level <= MAX_BADGE_LEVEL) showFrame("bagBtn1", formatText("icon/ui_viptips%s.png", std::max(1, level / 2 - 1)));
}

void RoleDisplayView::updateLook() {
  look_->career = player_.info->career;
  look_->copyStyles(*player_.info->characterInfo);
  // Comes last, because career and styles must both be in place before the style is updated. The
  // figure holds the same look_ and follows the change, so it need not be created again.
  look_->updateStyleBin();
}

void RoleDisplayView::showVipTip() {
  auto* reached = allTemplates::vipTemplateList->getTemplate(player_.info->vipLevel);
  // A level without a row shows the row of level 1, and the false flag tells the tip that it has
  // not been reached. If that row is missing too, no tip opens.
  if (auto* row = reached ? reached : allTemplates::vipTemplateList->getTemplate(1))
    globalManager.tipsManager->open<VipLevelTip>(*row, reached != nullptr);
}

void RoleDisplayView::showVipPrivileges() {
  if (globalData.isPay) modules().open(scene_showVipTipsView, player_.info->vipLevel);
  else notice().showTip(texts("RoleDisplayView.text13"));
}
