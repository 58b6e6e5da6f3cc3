/*
 * Turns the announcement of a red packet into an overlay of tappable pictures, each of which sends
 * one claim to the server. RedRain filters the announcements and limits how many overlays exist at
 * once. Each overlay then runs by itself: it ends when its last picture is tapped, when its time
 * is up, when the scene reconnects, or when a newer overlay pushes it out.
 */
#include "features/gifts/red_rain.h"

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "engine/app/app.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/scene/sprite.h"
#include "engine/services/services.h"
#include "protocol/welfare.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/figures/source_cache_manager.h"
#include "ui/kit/windows/container_manager.h"

namespace {

class RedRainView : public Widget {
 public:
  explicit RedRainView(const RedPacketInfo& announced) : packetInfo_(announced) {
    for (int i = 0; i < REDCOUNT; ++i) addPacket();
    ticks().addTick(&RedRainView::movePackets, this);
    ticks().callAfter(LIFETIME_FRAMES, &RedRainView::dispose, this);
    bus().addEventListener(GlobalEventType::scene_reConnect, &RedRainView::dispose, this);
  }

 private:
  static constexpr int REDCOUNT = 3, LIFETIME_FRAMES = 11001;
  static constexpr int BURST_EFFECT = 1133;
  static constexpr float MARGIN = 100, RISE_PER_FRAME = 3;
  static constexpr Size PACKET_SIZE{96, 128};

  // Each picture has its own endY, so the pictures of one overlay come to rest at different
  // heights.
  struct Packet {
    Ref<ImageView> picture;
    float endY;
  };

  static float randomBetween(float from, float to) { return static_cast<float>(chance::integer(std::lround(from), std::lround(to))); }

  void addPacket() {
    auto [width, height] = app().windowSize();
    auto packet = make<ImageView>();
    packet->name("redPacket");
    packet->size(PACKET_SIZE.w, PACKET_SIZE.h);
    packet->position(randomBetween(MARGIN, width - MARGIN), randomBetween(-100, 50));
    packet->touchable(true);
    // Captures a plain pointer, because a Ref stored in the picture's own handler would keep the
    // picture alive through itself.
    packet->onTap([this, tapped = packet.get()] { open(*tapped); });
    std::string file = paths::getUISource(formatText("outPic/hongBao%s.png", packetInfo_.stageType));
    globalManager.sourceCacheManager->setImage(*packet, file, SourceStaticType::clearFiveM);
    add(*packet);
    packets_.push_back({packet, randomBetween(MARGIN, height - MARGIN)});
  }

  // Runs on each tick. The last step may pass endY by less than one step: with endY at 100, a
  // picture at 98 moves to 101 and then stays there.
  void movePackets() {
    for (auto& [picture, endY] : packets_)
      if (picture->position().y < endY) picture->y(picture->position().y + RISE_PER_FRAME);
  }

  void open(ImageView& packet) {
    // While the server is silent, the socket drops a repeated request, so a second red packet of the same sender would be lost.
    if (serverSocket().isSilent()) return notice().showTip(texts(Word::slowConnection));
    sounds::playSound(sounds::BTN);
    // The burst is a child of the tip container and not of this overlay, so it can go on playing
    // when the last tap disposes the overlay.
    if (auto burst = playEffectOn(*layers().tipContainer, BURST_EFFECT, 9)) burst->position(packet.position());
    CommonMessageAdder::sendReadPacketGet(packetInfo_.userId, packetInfo_.clubId);
    packet.dispose();
    // Finds the tapped picture by its disposed state, so this has to follow dispose(). The list
    // may hold the last Ref to the picture, so don't use `packet` after this line.
    std::erase_if(packets_, [](auto& each) { return each.picture->isDisposed(); });
    if (packets_.empty()) dispose();
  }

  RedPacketInfo packetInfo_;
  std::vector<Packet> packets_;
};

}  // namespace

void RedRain::showPackets(const RedPacketInfo& packet) {
  // The sender gets no overlay for their own packet.
  if (isSelf(packet.userId)) return;
  // The kind becomes part of the picture's file name, so a number outside 1 to KINDS is logged and
  // dropped.
  if (packet.stageType < 1 || packet.stageType > RedPacketRequest::KINDS)
    return logLine(formatText("no red packet of kind %s", packet.stageType));
  // Overlays that ended by themselves leave empty weak references behind. Clearing them first
  // makes the limit count only living ones: with 10 entries of which 4 have ended, 6 remain and
  // nothing is pushed out.
  std::erase_if(overlays_, [](auto& overlay) { return !overlay; });
  // New overlays are appended, so the front is the oldest. Testing for equality is enough, because
  // each call adds at most one.
  if (overlays_.size() == MAX_OVERLAYS) {
    overlays_.front()->dispose();
    overlays_.pop_front();
  }
  auto overlay = make<RedRainView>(packet);
  layers().tipContainer->add(*overlay, 1);
  overlays_.emplace_back(overlay.get());
}
