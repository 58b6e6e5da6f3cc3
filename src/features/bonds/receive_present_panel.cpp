#include "features/bonds/receive_present_panel.h"

#include "core/global_manager.h"
#include "core/markup.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/people/friend_list.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

ReceivePresentPanel::ReceivePresentPanel(const PresentKind& kind, const Gift& gift, std::function<void()> leftForChat)
    : PopUp("MarryReceivedFlowerPanel") {
  picture("bg", paths::getUISource(kind.background));
  auto* goods = allTemplates::goodsTemplateList->getTemplate(gift.goodsId);
  put<BaseGrid>("giftCell").setGoodsTempInfo(goods);
  auto what =
      goods ? filled("[%s]%s[-]", ColorType::getColorStrByQuality(goods->quality), goods->name) : texts("ReceiveFlowerPanel.unknown");
  richText("textLabel", filled("[%s]%s[-]", ColorType::ITEMCOLOR2_STR, escapeMarkup(gift.name)) + texts("ReceiveFlowerPanel.text3", what));
  set("chatBtn", texts("ReceiveFlowerPanel.text1"));
  set("huiKuiBtn", texts("ReceiveFlowerPanel.text2"));
  onTap("huiKuiBtn", [this, &kind, giver = gift.userId] {
    bus().dispatch(kind.showSend, giver);
    dispose();
  });
  onTap("chatBtn", [this, giver = gift.userId, leftForChat] {
    if (!models::friendList->isOnline(giver)) return notice().tip(texts("MarryApplyPanel.text4"));
    globalManager.uiPanelContainer->leaveFor([giver, leftForChat, panel = WeakRef<PopUp>(*this)] {
      openPage(PanelTab::friend_);
      bus().dispatch(GlobalEventType::friend_select, giver);
      leftForChat();
      if (panel) panel->dispose();
    });
  });
}
