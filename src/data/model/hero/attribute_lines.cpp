/*
 * Turns a player's fighting values into pairs of label and decimal text for display. The local
 * player's list is the general list with one more line at the end, so the first twelve entries
 * match those of other players.
 */
#include "data/model/hero/attribute_lines.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/welfare/vip_template.h"

std::vector<AttributeLine> attributeLines(const DetailPlayerInfo& player) {
  auto line = [](const char* key, int value) { return AttributeLine{texts(key), std::to_string(value)}; };
  return {line("common.btnlabel31", player.maxHP),       line(Word::attack, player.attack),
          line("common.btnlabel38", player.proAttack),   line(Word::defence, player.defense),
          line("common.btnlabel39", player.proDefense),  line("common.btnlabel40", player.abilitys[0]),
          line("common.btnlabel41", player.abilitys[1]), line("common.btnlabel42", player.abilitys[2]),
          line("common.btnlabel43", player.abilitys[3]), line("common.btnlabel51", player.hurt),
          line("common.btnlabel53", player.criHurt),     line("common.btnlabel52", player.sunder)};
}

std::vector<AttributeLine> ownAttributeLines() {
  // Level 0 is not looked up, and a level without a row gives null as well. In both cases the rate
  // falls back to RECOVERY_WITHOUT_VIP.
  auto* vip = selfInfo().vipLevel != 0 ? allTemplates::vipTemplateList->getTemplate(selfInfo().vipLevel) : nullptr;
  auto lines = attributeLines(selfInfo());
  lines.push_back({texts("common.btnlabel54"), formatText("%s%%", vip ? vip->recoverHp : VipTemplateInfo::RECOVERY_WITHOUT_VIP)});
  return lines;
}
