#pragma once
// What is special about certain dungeons. copy_rules.cpp has a row for each dungeon, which lists its rules. Outside of dungeons the id is
// -1, and every function answers as for an ordinary dungeon, which has no row.
//
//   if (!CopyRules::canRider(globalData.currentCopyId)) ...
//   if (CopyRules::has(globalData.currentCopyId, CopyRules::GatheringRace)) ...

namespace CopyRules {

enum Rule {
  // Entering and leaving.
  UncountedEntries,
  ExtraVipEntries,             // VIP players may enter more often
  PublicMap,                   // a part of the world: the icons of the events stay, and the dungeon does not end when the player leaves
  NoTimeAndMonsterInfo,        // on entering, the client does not request the time, the number of monsters and the records
  LeavingIsDefeat,             // whoever leaves early has lost, and is told so before
  OpensTribulationAfterwards,  // the window of the tribulation tower opens afterwards

  // Rewards. In an ordinary dungeon, the message COPY_DEFENCEDAWARD opens the result.
  ResultOnLeaving,       // the result of a victory opens when the player leaves
  ResultWithoutVictory,  // together with ResultOnLeaving: also if the player leaves early
  FeatureShowsResult,    // the dungeon's feature opens the result
  RewardsByWeekday,      // each day of the week has rewards of its own
  GainsInDropInfo,       // COPY_DROP_INFO tells the items and the experience gained so far; elsewhere, COPY_MJ_INFO tells the experience

  // Who fights whom.
  CampsFight,          // players attack only other camps, whose names are red
  MonstersHaveCamps,   // monsters of the player's camp cannot be attacked
  GuildsFight,         // players attack only members of other guilds
  OtherGuildsAreRed,   // the names of all other guilds' members are red
  OtherPlayersAreRed,  // the names of all other players are red
  GuildsOwnMonsters,   // guilds win the monsters over, whose names tell the owner, and need one of them to take the stone
  NoPlayerFights,      // players cannot attack each other
  AutoTargetsPlayers,  // skills and auto-fight also choose players as targets, and the end of a walk does not choose a target
  NoTapsOnPlayers,     // taps do not select other players
  NoTapsOnAllies,      // taps select only players with red names
  HideableOpponents,   // the setting that hides other players also hides those who can be attacked

  // Fights.
  LentSkillsOnly,  // auto-fight uses only the skill that the dungeon lends to the player
  NoAutoFight,
  NoRevival,
  RevivalOnTheSpot,
  PicksUpDrops,       // players pick up drops while they walk
  GatheringRace,      // players see what others gather, and are told if somebody was faster
  HitsStopGathering,  // a hit by a player

  // Figures.
  NoMounts,
  NoMountTip,  // the client does not say that mounts are not allowed
  NoPets,
  NoPetFigures,  // pets are there, but invisible
  NoFairies,
  NoWings,
  NoMagicCircles,
  NoDragonSouls,
  NoFootprints,
  NoTitles,
  TemporaryTitles,  // players bear the title that the server gives them for the fight
  NoGuildNames,
  NoMonsterHealth,  // no health bars above monsters
  TwoCampIcons,     // above players and the things that they gather
  ThreeCampIcons,
};

bool has(int copyId, Rule rule);

// Entering and leaving.
inline bool needGetTimeAndMonsterInfo(int id) { return !has(id, NoTimeAndMonsterInfo); }
inline bool checkCount(int id) { return !has(id, UncountedEntries); }

// Fights.
inline bool isWarState(int id) { return has(id, CampsFight); }
inline bool canAttackLeague(int id) { return !has(id, GuildsFight); }
inline bool autoSelectAttackPlayer(int id) { return has(id, AutoTargetsPlayers); }
inline bool canSkillsAutoTargetPlayers(int id) { return has(id, AutoTargetsPlayers); }
inline bool walkCompleteSelectPlayer(int id) { return !has(id, AutoTargetsPlayers); }
inline bool canUseCommonOrDefaultSkill(int id) { return !has(id, LentSkillsOnly); }
inline bool canHangup(int id) { return !has(id, NoAutoFight); }
inline bool isCanStopColl(int id) { return has(id, HitsStopGathering); }
inline bool showRelivePanel(int id) { return !has(id, NoRevival); }
inline bool yuandiRelivePanel(int id) { return has(id, RevivalOnTheSpot); }
inline bool autoDropWhenWalk(int id) { return has(id, PicksUpDrops); }
inline bool showOtherCollectState(int id) { return has(id, GatheringRace); }

// Figures.
inline bool canRider(int id) { return !has(id, NoMounts); }
inline bool isShowPet(int id) { return !has(id, NoPets); }
inline bool isHidePetFigure(int id) { return has(id, NoPetFigures); }
inline bool hideTitle(int id) { return has(id, NoTitles); }
inline bool showClubName(int id) { return !has(id, NoGuildNames); }
inline bool showSprite(int id) { return !has(id, NoFairies); }
inline bool showLonghun(int id) { return !has(id, NoDragonSouls); }
inline bool showFazhen(int id) { return !has(id, NoMagicCircles); }
inline bool showFoot(int id) { return !has(id, NoFootprints); }
inline bool showWing(int id) { return !has(id, NoWings); }

}  // namespace CopyRules
