/*
 * Sends the typed gift code to the server. The answer is handled elsewhere and comes back here
 * only as giftCode_taken, which empties the field.
 */
#include "features/welfare/welfare_gift_view.h"

#include "core/events/welfare.h"
#include "core/notice.h"
#include "core/words.h"
#include "engine/scene/edit_box.h"
#include "protocol/welfare.h"
#include "ui/kit/text/captions.h"

WelfareGiftView::WelfareGiftView() : View("WelfareGiftView") {
  setCaptions(*this, {{"accept_btn", "WelfareGiftView.text10"}, {"Label_243202", "WelfareGiftView.text5"}});
  at<EditBox>("editbox_layer").hint(texts(Word::tapToType));
  showArt("bgImg", "outPic/welfare_giftBg.png");
  onTap("accept_btn", [this] { send(); });
  bus().addEventListener(GlobalEventType::giftCode_taken, &WelfareGiftView::clearInput, this);
}

void WelfareGiftView::send() {
  std::string code = at<Widget>("editbox_layer").text();
  // An empty field gets a tip and no request is sent.
  if (code.empty()) return notice().showTip(texts("WelfareGiftView.text1"));
  CommonMessageAdder::sendActiveCode(code);
}

void WelfareGiftView::clearInput() { set("editbox_layer", ""); }
