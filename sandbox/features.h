#pragma once
// All features of the server, apart from the members of World, in the order in which their hooks are called. A new feature gets a line here
// and, at the end of its source file:
//
//   void Features::addShop(World& world) { world.feature<Shop>(); }
//
// If either is missing or exists twice, the server does not build.
#define ALL_FEATURES(FEATURE) \
  FEATURE(Activities)         \
  FEATURE(ClockCheck)         \
  FEATURE(Companions)         \
  FEATURE(CrossRanks)         \
  FEATURE(EventIcons)         \
  FEATURE(Copies)             \
  FEATURE(GardenCopy)         \
  FEATURE(SmallTalk)          \
  FEATURE(TimedBoxes)         \
  FEATURE(WareHouses)         \
  FEATURE(Inspections)        \
  FEATURE(MartialSoul)        \
  FEATURE(ServerDates)        \
  FEATURE(SpiritRealm)        \
  FEATURE(Achievements)       \
  FEATURE(FestivalShop)       \
  FEATURE(Leaderboards)       \
  FEATURE(SpendingRank)       \
  FEATURE(DailyWheel)         \
  FEATURE(DemonTower)         \
  FEATURE(DivingKing)         \
  FEATURE(EventGifts)         \
  FEATURE(Expedition)         \
  FEATURE(GrowthPlan)         \
  FEATURE(GuardRooms)         \
  FEATURE(HomeTrades)         \
  FEATURE(OpenAwards)         \
  FEATURE(PostOffice)         \
  FEATURE(Recruiting)         \
  FEATURE(RedPackets)         \
  FEATURE(CrossBosses)        \
  FEATURE(GuildBosses)        \
  FEATURE(Invitations)        \
  FEATURE(MineSweeper)        \
  FEATURE(OnlineWheel)        \
  FEATURE(OpeningRace)        \
  FEATURE(SecretRealm)        \
  FEATURE(TimedSweeps)        \
  FEATURE(TreasureDig)        \
  FEATURE(WorldBosses)        \
  FEATURE(FoxIllusions)       \
  FEATURE(MaterialCopy)       \
  FEATURE(NewYearEvent)       \
  FEATURE(TreasureHunt)       \
  FEATURE(ButterflyHunt)      \
  FEATURE(ChildTraining)      \
  FEATURE(MergedServers)      \
  FEATURE(OperatorGifts)      \
  FEATURE(SkeletonSwarm)      \
  FEATURE(VipPrivileges)      \
  FEATURE(WelfareCentre)      \
  FEATURE(CompanionRaces)     \
  FEATURE(LostExperience)     \
  FEATURE(NewcomerCopies)     \
  FEATURE(Quiz)               \
  FEATURE(Duels)              \
  FEATURE(Posts)              \
  FEATURE(Races)              \
  FEATURE(Trial)              \
  FEATURE(Realms)             \
  FEATURE(CampWar)            \
  FEATURE(Careers)            \
  FEATURE(Contest)            \
  FEATURE(OilCave)            \
  FEATURE(Welcome)            \
  FEATURE(Captives)           \
  FEATURE(GuildWar)           \
  FEATURE(HelpDesk)           \
  FEATURE(Recharge)           \
  FEATURE(BotGuilds)          \
  FEATURE(Exchanges)          \
  FEATURE(GoldWheel)          \
  FEATURE(GuardCopy)          \
  FEATURE(GuildHall)          \
  FEATURE(Purgatory)          \
  FEATURE(Snowstorm)          \
  FEATURE(VipBosses)          \
  FEATURE(WashWheel)          \
  FEATURE(CompanionGear)      \
  FEATURE(DoubleRewards)      \
  FEATURE(RechargeTiers)      \
  FEATURE(CompanionLooks)     \
  FEATURE(MagicTreasures)     \
  FEATURE(CompanionSupplies)  \
  FEATURE(Gems)               \
  FEATURE(Album)              \
  FEATURE(Chaos)              \
  FEATURE(Homes)              \
  FEATURE(Malls)              \
  FEATURE(Oaths)              \
  FEATURE(Rings)              \
  FEATURE(Smith)              \
  FEATURE(Teams)              \
  FEATURE(Veins)              \
  FEATURE(Votes)              \
  FEATURE(Demons)             \
  FEATURE(Guilds)             \
  FEATURE(Titles)             \
  FEATURE(Friends)            \
  FEATURE(Ladders)            \
  FEATURE(Talents)            \
  FEATURE(BagItems)           \
  FEATURE(CardFlip)           \
  FEATURE(Children)           \
  FEATURE(Fighters)           \
  FEATURE(GroupBuy)           \
  FEATURE(PetFight)           \
  FEATURE(Presents)           \
  FEATURE(Advancing)          \
  FEATURE(BossMoves)          \
  FEATURE(FlashSale)          \
  FEATURE(Marriages)          \
  FEATURE(StoreShop)          \
  FEATURE(WarSeason)          \
  FEATURE(Wardrobes)

namespace sandbox {

class World;

struct Features {
#define FEATURE(Name) static void add##Name(World& world);
  ALL_FEATURES(FEATURE)
#undef FEATURE
};

}  // namespace sandbox
