#pragma once
// A trigger is a scripted action, such as "walk to this NPC", in a data table or a link. Its type selects the part of the game that runs
// it, and its action says what to do.

namespace TriggerEventType {

enum Type : int { guide = 1, popup = 2, walk = 3, fly = 4, moduleEvent = 5, task = 6, tips = 7 };

// In the comments, (1) stands for the first parameter of the trigger.
enum Action : int {
  // Can have any type. Delays the next `group` of triggers in the same list until tutorial step (1) has ended.
  waitToNext = 1000,

  // walk: ignored inside a dungeon, except for outCopyWalkToNpc
  walkToNpc = 103,         // NPC (1)
  walkToMonster = 104,     // monster (1)
  outCopyWalkToNpc = 105,  // NPC (1); the walk begins when the player leaves the dungeon
  walkToCollect = 107,     // collection point (1)
  walkToPoint = 1300,      // map (1), point (2, 3)

  // fly
  flyToPoint = 1400,  // map (1), point (2, 3)
  flyToMap = 1404,    // map (1)

  // moduleEvent
  moduleOpen = 704,  // presents the new feature (1), then continues with tutorial step (4)
  acceptPet = 705,
  sceneWord = 706,   // shows text (1) in the lower part of the window
  enterCopy = 1500,  // dungeon (1)
  enterWar = 1501,   // does nothing
  exitCopy = 1502,
  acceptTask = 1511,   // task (1)
  submitTask = 1512,   // task (1)
  newGuide = 1513,     // tutorial step (1)
  betterEquip = 1514,  // looks through the bag for better equipment
  consignBuy = 3001,   // goods (1), currency (2), price (3)
  closePanel = 5001,
  leagueWarAccpet = 5002,

  // tips: hints, tooltips and menus
  taskTip = 701,
  hideTaskTip = 702,
  guideNpcTalk = 1005,  // text (1), then continues with tutorial step (4)
  guideRider = 1006,
  guideNpcCopyTalk = 1007,
  playerMenu = 2001,        // without a handler
  goodsTip = 2002,          // owner (1), item (2): 64-bit numbers
  goodsTemplateTip = 2003,  // goods (1)
  playerMenu2 = 20011,      // user (1), server (2), VIP level (3), career (4), and the name as text

  // popup: one number for each window that a link or a script can open
  panelFlyToNpc = 203,
  npcStore = 1601,
  clubList = 1602,
  furnaceStrength = 1605,
  xinfa = 1606,
  lingmai = 1607,
  furnaceAdvance = 1609,
  furnaceBaoshi = 1611,
  wuhun = 1612,
  tryCopyDujiePanel = 1613,
  tryCopyXiangMoPanel = 1614,
  tryCopyMiJingPanel = 1615,
  tryCopyLianYuPanel = 1616,
  tryCopyDemonPanel = 1617,
  petPanel = 1618,
  riderPanel = 1619,
  godPanel = 1620,
  wingPanel = 1621,
  spritePanel = 1622,
  zhenyaoTaskPanel = 1623,
  clubTaskPanel = 1624,
  fazhenPanel = 1625,
  longhunPanel = 1626,
  materialPanel = 1627,
  expeditionPanel = 1628,
  defencedPanel = 1629,
  skillPanel = 1630,
  tryCopyMineSweepPanel = 1631,
  charge = 1640,
  activity = 1641,
  arena = 1642,
  arena2 = 1643,
  qiandao = 1644,
  lijin = 1645,
  clubPanel = 1651,
  clubBoss = 1652,
  worldBossPanel = 1654,
  jingyinBossPanel = 1655,
  shenRankPanel = 1660,
  moRankPanel = 1661,
  starcraftPanel = 1662,
  firstPanel = 1670,
  boxPanel = 1680,
  fabaoPanel = 1690,
  fashionPanel = 1691,
  openRechargePanel = 1692,
  openAttributePanel = 1693,
  openRiderB = 1694,
  openHuaXingPanel = 1695,
  yuanbaoPanel = 1696,
  openBuyExpPanel = 1697,
  openNeedExchange = 1698,
  openPetHuaXingPanel = 1699,
  openFindTreasurePanel = 1700,
  openStrongPanel = 1701,
  openWingHuaXingPanel = 1702,
  openDaily = 1703,
  openParticularSale = 1704,
  openFaZhenHuaXingPanel = 1705,
  openFootPrintPanel = 1706,
  openWingRunePanel = 1707,
  redBag = 1708,
  openLirevanPanel = 1710,
  openSendFlowerPanel = 1711,
  openConsumenGiftPanel = 1712,
  openShenMiShopPanel = 1713,
  openGrowUpPlanPanel = 1714,
  openWorldMapPanel = 1715,
  openVipBossPanel = 1716,
  openZhuanXiangPanel = 1717,
  combinedZhuanpanPanel = 1718,
  openPetTanlentPanel = 1719,
  openVipScoreMallPanel = 1720,
  openFlowerRankPanel = 1800,
  openCrossRechargePanel = 1801,
  zhuanpan3Panel = 1802,
  operateActive = 1803,
  openChaosPanel = 1804,
  magpieActive = 1808,
  magpieActive2 = 1809,
  openTaoYuanPanel = 1810,
  matterPanel = 1811,
  washGoldPanel = 1812,
  homePanel = 1813,
  newServerGift = 1814,
  farmPanel = 1815,
  yanhuaPanle = 1816,
  tieJiangPanel = 1817,
  openVip15Panel = 1818,
  shopPanel = 1819,
  springActivityOne = 1820,
  springActivityTwo = 1821,
  child = 1822,
  openRedBagPanel = 1823,
  openChildLingshi = 1824,
  openChildEquipStrength = 1825,
  openChildFashion = 1826,
  openChildfazhen = 1827,

  // without a handler
  panelFlyToMonster = 204,
  panelFlyToCollect = 207,
  guideClear = 1001,
  guideArrow = 1002,
  guideShowRect = 1003,
  showWord = 1004,
  flyToNpc = 1401,
  flyToMonster = 1402,
  flyToCollect = 1403,
  cancelChange = 1515,
  exchange = 1603,
  playerInfo = 2004,
};

}  // namespace TriggerEventType
