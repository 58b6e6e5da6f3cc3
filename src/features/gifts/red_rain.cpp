#include "features/gifts/red_rain.h"

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "engine/app/app.h"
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
  explicit RedRainView(const RedPacketInfo& announced) : announced_(announced) {
    for (int i = 0; i < REDCOUNT; ++i) addPacket();
    ticks().addTick(&RedRainView::tick, this);
    bus().addEventListener(GlobalEventType::scene_reConnect, &RedRainView::dispose, this);
  }

 private:
  static constexpr int REDCOUNT = 3, LIFE = 11000;  // LIFE in frames
  static constexpr int BURST = 1133;
  static constexpr float MARGIN = 100, RISE = 3;
  static constexpr Size PACKET{96, 128};

  struct Packet {
    Ref<ImageView> picture;
    float stopsAt;
  };

  static float between(float from, float to) { return static_cast<float>(chance::whole(std::lround(from), std::lround(to))); }

  void addPacket() {
    auto [width, height] = app().windowSize();
    auto packet = make<ImageView>();
    packet->name("redPacket");
    packet->size(PACKET.w, PACKET.h);
    packet->position(between(MARGIN, width - MARGIN), between(-100, 50));
    packet->touchable(true);
    packet->onTap([this, tapped = packet.get()] { open(*tapped); });
    std::string file = paths::getUISource(filled("outPic/hongBao%s.png", announced_.stageType));
    globalManager.sourceCacheManager->setImage(*packet, file, SourceStaticType::clearFiveM);
    add(*packet);
    packets_.push_back({packet, between(MARGIN, height - MARGIN)});
  }

  void tick() {
    for (auto& [picture, stopsAt] : packets_)
      if (picture->position().y < stopsAt) picture->y(picture->position().y + RISE);
    if (++frames_ > LIFE) dispose();
  }

  void open(ImageView& packet) {
    // While the server is silent, the socket drops a repeated request, so a second red packet of the same sender would be lost.
    if (serverSocket().silent()) return notice().tip(texts("Heartbeat.silence"));
    sounds::playSound(sounds::BTN);
    if (auto burst = playEffectOn(*layers().tipContainer, BURST, 9)) burst->position(packet.position());
    CommonMessageAdder::sendReadPacketGet(announced_.userId, announced_.clubId);
    packet.dispose();
    std::erase_if(packets_, [](auto& each) { return each.picture->disposed(); });
    if (packets_.empty()) dispose();
  }

  RedPacketInfo announced_;
  std::vector<Packet> packets_;
  int frames_ = 0;
};

}  // namespace

void RedRain::announce(const RedPacketInfo& packet) {
  if (isSelf(packet.userId)) return;
  if (packet.stageType < 1 || packet.stageType > RedPacketRequest::KINDS)
    return logLine(filled("no red packet of kind %s", packet.stageType));
  std::erase_if(overlays_, [](auto& overlay) { return !overlay; });
  if (overlays_.size() == MOST_ANNOUNCEMENTS) {
    overlays_.front()->dispose();
    overlays_.pop_front();
  }
  auto overlay = make<RedRainView>(packet);
  layers().tipContainer->add(*overlay, 1);
  overlays_.emplace_back(overlay.get());
}
