/*
 * Connects the guild's server messages to the rest of the game. registerGuildMessages() is the
 * entry and has registerMembership() add the handlers for members, applicants and ranks. Most
 * handlers pass the content straight to models::leagueInfo, which the windows and red dots listen
 * to. The named functions above them handle messages that also need a tip, a chat line or a
 * decision.
 */
#include "features/guild/guild_messages.h"

#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/league_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/people/channel_type.h"

namespace {

void showDice(const GuildDice& dice) {
  // The name becomes part of a marked-up chat line, so its special characters are escaped to keep
  // them from being read as markup.
  auto line = make<ChatItemInfo>(ChannelType::CLUB, texts("LeagueMessageReceiver.text11", escapeMarkup(dice.name), dice.points));
  line->uniteJobId = dice.job;
  models::chatItemList->appendChatItem(line);
}

// Tells the player that a new notice was accepted. The server sends no separate answer here: the
// change counts as done when a guild record arrives whose text equals requestedNotice.
void onGuildInfo(const GuildRecord& record) {
  auto& guild = *models::leagueInfo;
  bool isNoticeChanged = !guild.requestedNotice.empty() && record.descript == guild.requestedNotice;
  guild.updateInfo(record);
  // A record with another text leaves requestedNotice in place, so a later record can still
  // confirm it. Once confirmed it is cleared, or each further record with the same text would show
  // the tip again.
  if (!isNoticeChanged) return;
  guild.requestedNotice.clear();
  notice().showTip(texts("LeagueInfoView.text21"));
}

void onGuildFounded(const GuildOutcome& outcome) {
  notice().showTip(texts(outcome.success ? "LeagueMessageReceiver.text1" : "LeagueMessageReceiver.text2"));
  if (outcome.success) models::leagueInfo->dispatch(GlobalEventType::league_create);
}

// Gold and copper each have their own system line in the chat; a donation of another kind adds
// none.
void onDonation(const GuildDonation& donation) {
  if (donation.kind == GuildPay::gold) models::chatItemList->appendSystemItem(texts("LeagueMessageReceiver.text6"));
  if (donation.kind == GuildPay::copper) models::chatItemList->appendSystemItem(texts("LeagueMessageReceiver.text7"));
}

// Both refusals return early and leave the stored progress as it was. After a success the
// dungeon's progress is set back to its first mission. If the dungeon has no template, the tip
// still appears but the progress stays unchanged.
void onBossReset(const GuildCopyReset& answer) {
  if (answer.result == GuildCopyReset::notCleared) return notice().showTip(texts("LeagueMessageReceiver.text8"));
  if (answer.result == GuildCopyReset::tooPoor) return notice().showTip(texts("LeagueMessageReceiver.text9"));
  notice().showTip(texts("LeagueMessageReceiver.text10"));
  if (auto* copy = allTemplates::copyTemplateList->getTemplate(answer.copyId))
    models::leagueInfo->restUpdateInfo({copy->copyId, copy->missionIndexToId(1), 0});
}

void registerMembership(Socket& server) {
  using models::leagueInfo;
  server.on(MessageType::LEAGUE_INFO, onGuildInfo);
  server.on(MessageType::LEAGUE_GONGXIAN_INFO, [](auto& standing) { leagueInfo->updateStanding(standing); });
  // The lists are moved out of the message into the model, so the message must not be read after
  // this call. The same holds for the members, the applicants and the warehouse log.
  server.on(MessageType::LEAGUE_LIST, [](auto& list) { leagueInfo->updateList(std::move(list.guilds)); });
  server.on(MessageType::LEAGUE_MEMBER_LIST, [](auto& list) { leagueInfo->updateMembers(std::move(list.members)); });
  server.on(MessageType::LEAGUE_REQUEST_LIST, [](auto& list) { leagueInfo->updateRequests(std::move(list.applicants)); });
  server.on(MessageType::LEAGUE_CREATE, onGuildFounded);
  server.on(MessageType::AUTO_JOIN_LEAGUE, [](auto& outcome) {
    notice().showTip(texts(outcome.success ? "LeagueMessageReceiver.text3" : "LeagueMessageReceiver.text4"));
  });
  server.on(MessageType::LEAGUE_QUIT, [] { leagueInfo->quit(); });
  server.on(MessageType::LEAGUE_KICK, [](auto& member) { leagueInfo->kick(member.userId); });
  server.on(MessageType::LEAGUE_JOB_UPDATE, [](auto& change) { leagueInfo->changeJob(change.userId, change.job); });
  server.on(MessageType::LEAGUE_MATER_UPDATE, [] {});  // the server sends the new jobs in messages of their own
}

}  // namespace

void registerGuildMessages() {
  using models::leagueInfo;
  auto& server = serverSocket();
  registerMembership(server);
  server.on(MessageType::LEAGUE_DICE, showDice);
  server.on(MessageType::LEAGUE_GONGXIAN, onDonation);
  // Only shows a tip. The level itself is stored by the handler of LEAGUE_LEVEL_UPDATE.
  server.on(MessageType::LEAGUE_UPGRADE, [] { notice().showTip(texts(Word::upgraded)); });
  server.on(MessageType::LEAGUE_LEVEL_UPDATE, [](auto& guild) { leagueInfo->level = guild.level; });
  server.on(MessageType::LEAGUE_XINFA_INFO, [](auto& skill) { leagueInfo->updateXinfa(skill.level); });

  server.on(MessageType::LEAGUE_ITEM_REQUEST_LIST, [](auto& list) { leagueInfo->updateWareHouse(list); });
  server.on(MessageType::LEAGUE_ITEM_REQUEST_LOG, [](auto& log) { leagueInfo->wareHouseLog = std::move(log.entries); });
  server.on(MessageType::LEAGUE_ITEM_REQUEST_SET, [](auto& message) { leagueInfo->updateWareHouseSettings(message.settings); });

  server.on(MessageType::CLUBCOPY_BOSS_HP, [](auto& list) { leagueInfo->updateCopyInfo(list.copies); });
  server.on(MessageType::CLUBCOPY_HURT, [](auto& hurt) { leagueInfo->updateBossHurt(hurt.copyId, hurt.damage); });
  server.on(MessageType::CLUBCOPY_RESET, onBossReset);
}
