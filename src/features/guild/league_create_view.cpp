/*
 * Founds a guild after checking on the client whether it can work. Each of the two buttons stands
 * for a currency and leads to foundGuild(), which reads the name, shows the first obstacle as a
 * tip or sends the request. The result arrives later as a server message.
 */
#include "features/guild/league_create_view.h"

#include "core/notice.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/word_filters_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "protocol/guild.h"
#include "protocol/name_length.h"
#include "ui/kit/text/captions.h"

namespace {

// Empty if the guild can be founded.
std::string findFoundingObstacle(GuildPay::Type kind, const std::string& name) {
  using Rule = GuildCreateRequest;
  Price price = kind == GuildPay::gold ? Price{PayType::GOLD, Rule::GOLD_PRICE} : Price{PayType::COPPER, Rule::COPPER_PRICE};
  // The order decides which tip appears when several conditions fail. An empty name is tested
  // before the length, or it would be reported as too short.
  if (selfInfo().level < NewModuleLevelConfig::clubLevel) return texts("LeagueListPanel.text9");
  if (name.empty()) return texts("LeagueListPanel.text10");
  // The limits apply to utf8::length(), as name.size() would count bytes and a character of three
  // bytes would use up three places.
  if (utf8::length(name) > NameLength::MAX) return texts(Word::nameTooLong);
  if (utf8::length(name) < NameLength::MIN) return texts(Word::nameTooShort);
  if (!purse::has(price)) return purse::shortage(price.payType);
  return models::wordFiltersInfo->checkName(name) ? "" : texts(Word::nameHasWrongCharacters);
}

}  // namespace

LeagueCreateView::LeagueCreateView() : PopUp("LeagueCreateView") {
  setCaptions(*this,
              {{"titleLabel", "LeagueListPanel.text5"}, {"goldBtn", "LeagueListPanel.text6"}, {"copperBtn", "LeagueListPanel.text7"}});
  showRichText("rulesArea", texts("LeagueListPanel.text8"));
  onTap("goldBtn", [this] { foundGuild(GuildPay::gold); });
  onTap("copperBtn", [this] { foundGuild(GuildPay::copper); });
}

void LeagueCreateView::foundGuild(GuildPay::Type kind) {
  auto name = at<Widget>("input").text();
  if (auto obstacle = findFoundingObstacle(kind, name); !obstacle.empty()) return notice().showTip(obstacle);
  // If the request isn't sent, the window stays open with the name still in it.
  if (LeagueMessageSender::createLeague(kind, name)) dispose();
}
