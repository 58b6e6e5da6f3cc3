#pragma once
// Messages for the player: floating notices, and tooltips, of which only one is open at a time.
//
//   notice().showTip(texts(Word::notEnoughDiamonds));  // the usual way to show a message, from anywhere
//   globalManager.tipsManager->showString(descriptions("10059"));  // help, open until the player closes it
//   globalManager.tipsManager->open<LingmaiTip>(stage, reached);
#include "core/notice.h"
#include "data/static/goods/goods_type.h"
#include "ui/kit/windows/pop_up.h"
#include "ui/tips/fight_change_tip.h"
#include "ui/tips/quick_tip.h"
#include "ui/tips/scene_word_tip.h"

class GoodsInfo;
struct GoodsTemplateInfo;
struct Price;
struct Sale;

class TipsManager : public Notice, public Owner {
 public:
  TipsManager();
  ~TipsManager() override;

  QuickTip quickTip;
  SceneWordTip sceneWordTip;
  Ref<FightChangeTip> fightChangeTip = make<FightChangeTip>();

  void showTip(std::string_view text) override { quickTip.show(text); }
  void showGain(std::string_view text) override { quickTip.show(text, QuickTip::Gain); }
  void showCombatChange(int64_t before, int64_t gain) override { fightChangeTip->show(before, gain); }

  template <class Kind, class... Args>
  Kind& open(Args&&... args) {
    auto tip = make<Kind>(std::forward<Args>(args)...);
    open(*tip);
    return *tip;
  }
  void showGoods(const Ref<GoodsInfo>& goods, GoodsTipType::Type tipType = GoodsTipType::OTHER_TIP, int level = 0);
  void showGoodsTemplate(const GoodsTemplateInfo& goods);
  void showSale(int templateId, const Sale& sale);                  // tooltip with a button to buy the item
  void showDoubleElevenGoods(int templateId, int count, int gold);  // tooltip for an offer of the shopping festival
  void showSeedGoods(int seedId, Price price, int landId);
  void showString(std::string_view text, float width = 340);  // rich text
  void hide();

 private:
  // Called with the details of an item that was linked in the chat.
  void goodsQueryComplete(const Ref<GoodsInfo>& goods) { showGoods(goods); }
  void open(PopUp& tip);
  WeakRef<PopUp> tip_;
};
