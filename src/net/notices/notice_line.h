#pragma once
// What a notice of the server becomes, and the phrases that it is made of.
#include <string>

#include "data/static/people/channel_type.h"
#include "protocol/notices.h"

struct GoodsTemplateInfo;
struct MonsterTemplateInfo;

class NoticeLine {
 public:
  explicit NoticeLine(const PlayerNotice& notice);

  // What is shown.
  std::string message;  // a line of the chat, rich text
  int channel = ChannelType::WORLD_NOTICE;
  std::string caption;    // over the scene, plain text
  int effect = 0;         // a show of flowers or fireworks
  bool lacksRow = false;  // it names something that our tables do not have: nothing is shown

  const std::string name, second, third;  // of the notice, safe to stand in rich text
  std::string player() const;             // the same, as a link to the player's menu

  // An empty row stands in for a missing one, so that wording needs no checks.
  template <class Row>
  const Row& need(const Row* row) {
    static const Row EMPTY;
    lacksRow |= !row;
    return row ? *row : EMPTY;
  }
  const GoodsTemplateInfo& goods(int64_t templateId);
  const MonsterTemplateInfo& monster();

  std::string colour(int64_t templateId);                                    // "0xffa200", of an item's quality
  std::string goodsLink(int templateId, std::string_view description = {});  // opens its tip
  enum class Counts { Whole, InTenThousands };
  std::string colouredItems(const std::vector<PlayerNotice::Goods>& list, Counts counts = Counts::Whole);  // the last one first

  static std::string panelHead(int popup);                               // for a text that makes a link of it
  static std::string panelLink(std::string_view wrapperKey, int popup);  // "" for no panel

 private:
  const PlayerNotice& notice_;
};

// Each words the codes that it knows.
void wordItemNotice(const PlayerNotice& notice, NoticeLine& line);
void wordBattleNotice(const PlayerNotice& notice, NoticeLine& line);
void wordCelebrationNotice(const PlayerNotice& notice, NoticeLine& line);
