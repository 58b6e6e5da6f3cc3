/*
 * Lets the player pick a kind of red packet and send it to one of two audiences. Both send buttons
 * run through the same checks and one question, and nothing is sent before the player confirms it.
 * The kind tapped last is kept in selectedPacket_, which the price lookup and the final message
 * both use.
 */
#include "features/gifts/red_bag_panel.h"

#include "core/notice.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "protocol/welfare.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

RedBagPanel::RedBagPanel() : PopUp("HongBaoSendView") {
  setCaptions(*this, {{"titleLabel", Word::sendRedPacket},
                      {"textLabel1", "redBagPanel.text2"},
                      {"textLabel2", "redBagPanel.text3"},
                      {"sendWorldBtn", "redBagPanel.text4"},
                      {"sendLeagueBtn", "redBagPanel.text5"}});
  for (int packet = 1; packet <= RedPacketRequest::KINDS; ++packet) {
    showArt(formatText("hbBg%s", packet), formatText("outPic/hongBao%s.png", packet));
    set(formatText("priceLabel%s", packet), RedPacketRequest::GOLD[packet - 1], texts(Word::diamonds));
    onTap(formatText("hbBtn%s", packet), [this, packet] { setIndex(packet); }, Click::Silent);
  }
  onTap("sendWorldBtn", [this] { send(RedPacketRequest::world); });
  onTap("sendLeagueBtn", [this] { send(RedPacketRequest::guild); });
  closeOnMapChange();
  // selectedPacket_ already starts at 1; this call is what makes the matching icon visible and
  // hides the others.
  setIndex(1);
}

void RedBagPanel::setIndex(int packet) {
  selectedPacket_ = packet;
  for (int each = 1; each <= RedPacketRequest::KINDS; ++each) show(formatText("selectIcon%s", each), each == packet);
}

void RedBagPanel::send(RedPacketRequest::Target target) {
  bool toGuild = target == RedPacketRequest::guild;
  // Packets count from 1 and the price table from 0, so packet 2 costs GOLD[1].
  int amount = RedPacketRequest::GOLD[selectedPacket_ - 1];
  if (toGuild && selfInfo().uniteId <= 0) return notice().showTip(texts(Word::needsGuild));
  if (!purse::has({PayType::GOLD, amount})) return notice().showTip(texts(Synonym::tooFewDiamonds));
  std::string receivers = texts(toGuild ? "redBagPanel.text8" : "redBagPanel.text7");
  // For the guild, the last number in the question is half the price, rounded down: 25 would show
  // as 12. For the world it is the full price. The panel closes only if the send call returns
  // true; otherwise it stays open.
  Alert::ask(*this, {.text = texts("redBagPanel.text6", amount, receivers, toGuild ? amount / 2 : amount), .onOk = [this, target] {
                       if (CommonMessageAdder::sendReadPacketInfo(target, selectedPacket_)) dispose();
                     }});
}
