/*
 * Announces a received present with its giver and goods, and offers two responses: sending one
 * back or opening a chat with the giver. Both handlers keep the giver's ID by value, because the
 * present itself is only a reference parameter.
 */
#include "features/bonds/receive_present_panel.h"

#include "core/events/friends.h"
#include "core/global_manager.h"
#include "core/markup.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/people/friend_list.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

ReceivePresentPanel::ReceivePresentPanel(const PresentKind& kind, const ReceivedPresent& present, std::function<void()> onChatOpened)
    : PopUp("MarryReceivedFlowerPanel") {
  showArt("bg", kind.backgroundFile);
  auto* goods = allTemplates::goodsTemplateList->getTemplate(present.templateId);
  put<BaseGrid>("giftCell").setGoodsTempInfo(goods);
  // Goods without a template get a substitute name, since goods may be null here.
  auto giftName =
      goods ? formatText("[%s]%s[-]", ColorType::getColorStrByQuality(goods->quality), goods->name) : texts("ReceiveFlowerPanel.unknown");
  // The giver's name is escaped so that brackets in it are not read as colour markup.
  showRichText("textLabel", formatText("[%s]%s[-]", ColorType::ITEMCOLOR2_STR, escapeMarkup(present.name)) +
                                texts("ReceiveFlowerPanel.text3", giftName));
  set("chatBtn", texts("ReceiveFlowerPanel.text1"));
  set("huiKuiBtn", texts("ReceiveFlowerPanel.text2"));
  onTap("huiKuiBtn", [this, &kind, giver = present.userId] {
    modules().open(kind.showSendEvent, giver);
    dispose();
  });
  onTap("chatBtn", [this, giver = present.userId, onChatOpened] {
    // Checked at the tap, so it reflects the friend list at that moment; the pop-up stays open if
    // the giver is offline.
    if (!models::friendList->isOnline(giver)) return notice().showTip(texts("MarryApplyPanel.text4"));
    // The callback holds a weak reference instead of `this`, because the pop-up may be gone when
    // it runs. The page is opened before friend_select is dispatched, and onChatOpened then closes
    // the send panel.
    globalManager.uiPanelContainer->closeThen([giver, onChatOpened, panel = WeakRef<PopUp>(*this)] {
      openPage(PanelTab::friend_);
      bus().dispatch(GlobalEventType::friend_select, giver);
      onChatOpened();
      if (panel) panel->dispose();
    });
  });
}
