/*
 * Turns one list of names into one function declaration per name. ALL_FEATURES takes the name of
 * another macro and applies it to each entry; the struct below passes a macro that declares a
 * function. The entry Quiz thus becomes static void addQuiz(World& world), whose body stands at
 * the end of quiz.cpp. Code that needs to do something else for each feature can pass its own
 * macro to the same list, so that nothing has to be listed twice.
 */
#pragma once
// All features of the server, apart from the members of World, by name: their order does not matter. A new feature gets a line here and, at
// the end of its source file:
//
//   void Features::addShop(World& world) { world.feature<Shop>(); }
//
// If either is missing or exists twice, the server does not build.
#define ALL_FEATURES(FEATURE) \
  FEATURE(Achievements)       \
  FEATURE(Activities)         \
  FEATURE(Advancing)          \
  FEATURE(Album)              \
  FEATURE(BagItems)           \
  FEATURE(BossMoves)          \
  FEATURE(BossVisitors)       \
  FEATURE(BotGuilds)          \
  FEATURE(ButterflyHunt)      \
  FEATURE(CampWar)            \
  FEATURE(Captives)           \
  FEATURE(CardFlip)           \
  FEATURE(Careers)            \
  FEATURE(Chaos)              \
  FEATURE(Children)           \
  FEATURE(ChildTraining)      \
  FEATURE(ClockCheck)         \
  FEATURE(CompanionGear)      \
  FEATURE(CompanionLooks)     \
  FEATURE(CompanionRaces)     \
  FEATURE(Companions)         \
  FEATURE(CompanionSupplies)  \
  FEATURE(Contest)            \
  FEATURE(Copies)             \
  FEATURE(CrossBosses)        \
  FEATURE(CrossRanks)         \
  FEATURE(DailyWheel)         \
  FEATURE(Demons)             \
  FEATURE(DemonTower)         \
  FEATURE(DivingKing)         \
  FEATURE(DoubleRewards)      \
  FEATURE(Duels)              \
  FEATURE(DungeonBots)        \
  FEATURE(EntryVotes)         \
  FEATURE(EventGifts)         \
  FEATURE(EventIcons)         \
  FEATURE(Exchanges)          \
  FEATURE(Expedition)         \
  FEATURE(FestivalShop)       \
  FEATURE(FlashSale)          \
  FEATURE(FoxIllusions)       \
  FEATURE(Friends)            \
  FEATURE(GardenCopy)         \
  FEATURE(Gems)               \
  FEATURE(GoldWheel)          \
  FEATURE(GroupBuy)           \
  FEATURE(GrowthPlan)         \
  FEATURE(GuardCopy)          \
  FEATURE(GuardRooms)         \
  FEATURE(GuildBosses)        \
  FEATURE(GuildHall)          \
  FEATURE(Guilds)             \
  FEATURE(GuildWar)           \
  FEATURE(HelpDesk)           \
  FEATURE(Homes)              \
  FEATURE(HomeTrades)         \
  FEATURE(Inspections)        \
  FEATURE(Invitations)        \
  FEATURE(Ladders)            \
  FEATURE(Leaderboards)       \
  FEATURE(LostExperience)     \
  FEATURE(MagicTreasures)     \
  FEATURE(Malls)              \
  FEATURE(Marriages)          \
  FEATURE(MartialSoul)        \
  FEATURE(MaterialCopy)       \
  FEATURE(MergedServers)      \
  FEATURE(MineSweeper)        \
  FEATURE(NewcomerCopies)     \
  FEATURE(NewYearEvent)       \
  FEATURE(Oaths)              \
  FEATURE(OilCave)            \
  FEATURE(OnlineWheel)        \
  FEATURE(OpenAwards)         \
  FEATURE(OpeningRace)        \
  FEATURE(OperatorGifts)      \
  FEATURE(PetFight)           \
  FEATURE(PostOffice)         \
  FEATURE(Posts)              \
  FEATURE(Presents)           \
  FEATURE(Purgatory)          \
  FEATURE(Quiz)               \
  FEATURE(Races)              \
  FEATURE(Realms)             \
  FEATURE(Recharge)           \
  FEATURE(RechargeTiers)      \
  FEATURE(Recruiting)         \
  FEATURE(RedPackets)         \
  FEATURE(Rings)              \
  FEATURE(SecretRealm)        \
  FEATURE(ServerDates)        \
  FEATURE(SkeletonSwarm)      \
  FEATURE(SmallTalk)          \
  FEATURE(Smith)              \
  FEATURE(Snowstorm)          \
  FEATURE(SpendingRank)       \
  FEATURE(SpiritRealm)        \
  FEATURE(StoreShop)          \
  FEATURE(Talents)            \
  FEATURE(Teams)              \
  FEATURE(TimedBoxes)         \
  FEATURE(TimedSweeps)        \
  FEATURE(Titles)             \
  FEATURE(TreasureDig)        \
  FEATURE(TreasureHunt)       \
  FEATURE(Trial)              \
  FEATURE(Veins)              \
  FEATURE(VipBosses)          \
  FEATURE(VipPrivileges)      \
  FEATURE(Wardrobes)          \
  FEATURE(Warehouses)         \
  FEATURE(WarSeason)          \
  FEATURE(WashWheel)          \
  FEATURE(Welcome)            \
  FEATURE(WelfareCentre)      \
  FEATURE(WorldBosses)

namespace sandbox {

// A declaration is enough, because the functions take the world by reference. This header thus
// stays free of world.h, which is good for feature.h, since it includes this one.
class World;

// Serves as a scope for static functions, so no object of it is needed. A struct is stricter than
// a namespace here: a source file cannot define a member that was not declared inside, so a
// feature missing from the list fails to compile, and a name listed twice is an error as well.
struct Features {
// The ## joins add and the entry into one identifier, so an entry must be a plain name without a
// namespace or template arguments.
#define FEATURE(Name) static void add##Name(World& world);
  // The list is expanded here, while FEATURE is defined. It is undefined right afterwards, so that
  // other code can give the name another meaning.
  ALL_FEATURES(FEATURE)
#undef FEATURE
};

}  // namespace sandbox
