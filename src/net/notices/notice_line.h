#pragma once
// The texts and effects that the client shows for a notice of the server, with functions for the phrases in them.
#include <string>

#include "core/events/scene.h"
#include "core/trigger_type.h"
#include "data/static/people/channel_type.h"
#include "protocol/notices.h"

struct GoodsTemplateInfo;
struct MonsterTemplateInfo;

class NoticeLine {
 public:
  explicit NoticeLine(const PlayerNotice& notice);

  std::string message;  // a line of the chat, rich text
  int channel = ChannelType::WORLD_NOTICE;
  std::string caption;         // over the scene, plain text
  SkyShow::Show effect{};      // 0 = none
  bool hasUnknownRow = false;  // the notice refers to a row that our tables lack, so nothing is shown

  const std::string name, second, third;  // names from the notice, escaped for rich text
  std::string playerLink() const;         // opens the player menu

  // Returns an empty row for nullptr, so that the wording functions need no checks.
  template <class Row>
  const Row& rowOrEmpty(const Row* row) {
    static const Row EMPTY;
    hasUnknownRow |= !row;
    return row ? *row : EMPTY;
  }
  const GoodsTemplateInfo& goods(int64_t templateId);
  const MonsterTemplateInfo& monster();

  std::string colour(int64_t templateId);                                    // colour of the item's quality, such as "0xffa200"
  std::string goodsLink(int templateId, std::string_view description = {});  // a link that opens the item's tooltip
  enum class Counts { Whole, InTenThousands };
  // Lists the items, the last one first.
  std::string colouredItems(const std::vector<PlayerNotice::Goods>& list, Counts counts = Counts::Whole);

  static std::string panelHead(TriggerEventType::Action popup);                               // the beginning of a link that opens a panel
  static std::string panelLink(std::string_view wrapperKey, TriggerEventType::Action popup);  // a whole link; "" if `popup` is 0

 private:
  const PlayerNotice& notice_;
};

// Each function writes the texts for the notice codes that it knows, and ignores all other notices.
void writeItemNotice(const PlayerNotice& notice, NoticeLine& line);
void writeBattleNotice(const PlayerNotice& notice, NoticeLine& line);
void writeCelebrationNotice(const PlayerNotice& notice, NoticeLine& line);
