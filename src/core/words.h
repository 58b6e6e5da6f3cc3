#pragma once
// Keys of the texts that several libraries or features show: texts(Word::none). The comment shows the Chinese text. All of them stand in
// assets/texts/common.txt, so that whoever changes one knows that it changes everywhere.

namespace Word {
// Buttons.
inline constexpr const char* ok = "common.btnlabel1";                           // 确定
inline constexpr const char* cancel = "common.btnlabel2";                       // 取消
inline constexpr const char* later = "ZhufuPanel2.text7";                       // 以后再说
inline constexpr const char* buy = "common.btnlabel10";                         // 购买
inline constexpr const char* sell = "common.btnlabel49";                        // 出售
inline constexpr const char* throwAway = "GoodsInfoTester.text3";               // 丢弃
inline constexpr const char* use = "common.btnlabel56";                         // 使用
inline constexpr const char* equip = "common.btnlabel23";                       // 装备
inline constexpr const char* takeOff = "GoodsTipII.text14";                     // 卸下
inline constexpr const char* wear = "FashionViewPanel.text5";                   // 穿戴
inline constexpr const char* hide = "FashionViewPanel.text4";                   // 隐藏
inline constexpr const char* activate = "HuaXingPanel.text4";                   // 激活
inline constexpr const char* upgrade = "LeagueInfoView.text13";                 // 升级
inline constexpr const char* strengthen = "common.btnlabel27";                  // 强化
inline constexpr const char* stop = "LingMaiPanel.text3";                       // 停止
inline constexpr const char* exchange = "common.btnlabel57";                    // 兑换
inline constexpr const char* claim = "common.btnlabel37";                       // 领取
inline constexpr const char* recharge = "CombinedActive1.text6";                // 充值
inline constexpr const char* rename = "RoleDisplayView.text11";                 // 改名
inline constexpr const char* apply = "LeagueItemView.text1";                    // 申请
inline constexpr const char* agreeToAll = "ResponsePanel.text4";                // 全部同意
inline constexpr const char* refuseAll = "ResponsePanel.text5";                 // 全部拒绝
inline constexpr const char* challenge = "SceneTryCopyExpeditionPanel.text14";  // 挑战
inline constexpr const char* reset = "SceneTryCopyLYPanel.text11";              // 重置
inline constexpr const char* sweepAll = "SceneTryCopyExpeditionPanel.text15";   // 一键扫荡
inline constexpr const char* drawOnce = "Zhuanpan3Panel.text1";                 // 抽取一次
inline constexpr const char* sendRedPacket = "OpenView19.text1";                // 发红包
// Captions and states.
inline constexpr const char* hint = "ArenaAlertPanel.text1";                  // 提示
inline constexpr const char* notAgainToday = "StageReturnPanel.text10";       // 今日不再提示
inline constexpr const char* none = "common.btnlabel75";                      // 无
inline constexpr const char* open = "common.btnlabel5";                       // 开启
inline constexpr const char* claimable = "common.btnlabel36";                 // 可领取
inline constexpr const char* claimed = "common.btnlabel63";                   // 已领取
inline constexpr const char* done = "ActivityAchievementItem.text1";          // 已完成
inline constexpr const char* state = "ActivityPanel.text4";                   // 状态
inline constexpr const char* matching = "ChaosMatchingPanel.text1";           // 匹配中
inline constexpr const char* permanent = "TitleViewII.text11";                // 永久
inline constexpr const char* eventOver = "common.btnlabel77";                 // 活动已结束
inline constexpr const char* atTopLevel = "SkillPanel.text4";                 // 已满级
inline constexpr const char* player = "StarcraftPanel.text8";                 // 玩家
inline constexpr const char* levelCaption = "FiveEquipTip.text11";            // 等级
inline constexpr const char* combat = "MarryApplyPanel.text2";                // 战力
inline constexpr const char* combatPlus = "WuhunTip.text13";                  // 战力+
inline constexpr const char* basicAttributes = "GoodsTipII.text7";            // 基础属性
inline constexpr const char* rank = "StarcraftPanel.text7";                   // 排名
inline constexpr const char* ownRank = "StarcraftPanel.text17";               // 我的排名
inline constexpr const char* score = "ChaosFollowPanel.text6";                // 积分
inline constexpr const char* redSide = "ChaosFollowPanel.text3";              // 红方
inline constexpr const char* blueSide = "ChaosFollowPanel.text4";             // 蓝方
inline constexpr const char* diamonds = "common.btnlabel58";                  // 钻石
inline constexpr const char* boundDiamonds = "common.btnlabel9";              // 绑钻
inline constexpr const char* copper = "common.btnlabel67";                    // 铜币
inline constexpr const char* costs = "NumberPanel.text5";                     // 消耗
inline constexpr const char* materials = "SceneTryCopyPanel.text4";           // 材料
inline constexpr const char* buysMaterials = "EquipStrengthView.text6";       // 自动购买材料
inline constexpr const char* priceOfEachTry = "EquipStrengthView.eachTry";    // 每次%s
inline constexpr const char* luck = "LingMaiPanel.text11";                    // 幸运值
inline constexpr const char* growth = "TaoYuanPanel.text1";                   // 成长值
inline constexpr const char* gained = "SelfPlayerInfo.text1";                 // 获得
inline constexpr const char* gainedExp = "CopyDefenedCompletePanel.text4";    // 获得经验
inline constexpr const char* extraReward = "FlowerRankGiftItemView.text2";    // 可额外获得
inline constexpr const char* firstPassReward = "SceneTryCopyMJItem.text2";    // 首通奖励
inline constexpr const char* rewardDetails = "ChaosPanel.text6";              // 奖励详情
inline constexpr const char* eventRules = "MatterPanel.text1";                // 活动说明
inline constexpr const char* timeLeft = "SkyDreamLandFollowPanel.text10";     // 剩余时间
inline constexpr const char* resetsLeftToday = "SceneTryCopyLYPanel.text10";  // 今日可重置
inline constexpr const char* tapToType = "CCCreator.text1";                   // 点击输入
inline constexpr const char* guildColon = "RoleComparePanel.text2";           // 帮派：
inline constexpr const char* careerColon = "RoleComparePanel.text3";          // 职业：
inline constexpr const char* partnerColon = "RoleComparePanel.text4";         // 伴侣：
inline constexpr const char* neededLevelColon = "LingMaiPanel.text9";         // 需要等级：
inline constexpr const char* ownRankColon = "ZhanXianRankView.text1";         // 我的排名：
inline constexpr const char* timeLeftColon = "BoxPanel.text9";                // 剩余时间：
// Placed after a number: 42级, 3阶, 12万, 5天. "Left" is placed before it.
inline constexpr const char* level = "common.btnlabel48";                  // 级
inline constexpr const char* unlocksAtLevel = "PanelTabGroupType.text41";  // 级开启
inline constexpr const char* stage = "common.btnlabel45";                  // 阶
inline constexpr const char* star = "common.btnlabel68";                   // 星
inline constexpr const char* tenThousand = "common.btnlabel44";            // 万
inline constexpr const char* days = "common.btnlabel6";                    // 天
inline constexpr const char* minutes = "SkyDreamLandFollowPanel.text6";    // 分钟
inline constexpr const char* seconds = "common.btnlabel64";                // 秒
inline constexpr const char* points = "common.btnlabel66";                 // 分
inline constexpr const char* people = "YuanGuFollowPanel.text2";           // 人
inline constexpr const char* pieces = "FiveEquipTip.text14";               // 个
inline constexpr const char* times = "OpenView1Item.text5";                // 次
inline constexpr const char* left = "common.btnlabel69";                   // 剩余
// With a number inside.
inline constexpr const char* okWithSeconds = "WorldBossVipCompletePanel.text1";  // 确定%s
inline constexpr const char* diamondAmount = "purse.gold";                       // %s钻石
inline constexpr const char* copperAmount = "CopyTanBaoFollowPanel.text2";       // %s铜币
inline constexpr const char* inTenThousands = "OpenView6sItem.text2";            // %s万
inline constexpr const char* discount = "MysticalShopItem.discount";             // %s折
inline constexpr const char* entriesLeftToday = "SceneTryCopyLYPanel.text18";    // 今日剩余：%s次
// The companions, by the names of CompanionKind.
inline constexpr const char* pet = "common.btnlabel14";      // 宠物
inline constexpr const char* rider = "common.btnlabel15";    // 坐骑
inline constexpr const char* god = "common.btnlabel16";      // 神兵
inline constexpr const char* wing = "common.btnlabel17";     // 翅膀
inline constexpr const char* sprite = "common.btnlabel19";   // 精灵
inline constexpr const char* fazhen = "common.btnlabel20";   // 法阵
inline constexpr const char* longhun = "common.btnlabel21";  // 龙魂
// Attributes.
inline constexpr const char* attack = "common.btnlabel32";   // 攻击
inline constexpr const char* defence = "common.btnlabel33";  // 防御
// Parts of the game.
inline constexpr const char* gem = "common.btnlabel26";                    // 宝石
inline constexpr const char* wuhun = "common.btnlabel28";                  // 武魂
inline constexpr const char* lingmai = "PanelTabGroupType.text4";          // 灵脉
inline constexpr const char* guild = "PanelTabGroupType.text25";           // 帮派
inline constexpr const char* welfare = "PanelTabGroupType.text27";         // 福利
inline constexpr const char* rechargeEvents = "PanelTabGroupType.text39";  // 充值活动
inline constexpr const char* shenbang = "PanelTabGroupType.text22";        // 神榜
inline constexpr const char* mobang = "PanelTabGroupType.text23";          // 魔榜
// Why something cannot be done.
inline constexpr const char* needsLevel = "common.btnlabel50";                      // 等级不足，需要%s级
inline constexpr const char* mapNeedsLevel = "SceneController.text1";               // %s级后才能前往
inline constexpr const char* needsPet = "PanelTabGroupType.text42";                 // 请先让一只宠物出战
inline constexpr const char* needsMount = "PopupTriggerHandler.text2";              // 坐骑尚未激活
inline constexpr const char* needsWing = "PopupTriggerHandler.text4";               // 翅膀尚未激活
inline constexpr const char* needsGod = "PanelTabGroupType.text43";                 // 神兵尚未激活
inline constexpr const char* needsSprite = "PanelTabGroupType.text44";              // 精灵尚未激活
inline constexpr const char* needsPetOfStage4 = "PanelTabGroupType.text45";         // 出战宠物需要达到二阶1星
inline constexpr const char* needsGuild = "MatterPanel.text13";                     // 你还没有加入帮派
inline constexpr const char* needsRenameCard = "RenamePanel.text4";                 // 没有改名卡
inline constexpr const char* notEnoughDiamonds = "common.btnlabel11";               // 钻石不足
inline constexpr const char* notEnoughCopper = "common.btnlabel12";                 // 铜币不足
inline constexpr const char* notEnoughPoints = "FiveEquipTip.text18";               // 积分不足
inline constexpr const char* notEnoughMaterials = "HuaXingPanel.text3";             // 材料不足
inline constexpr const char* notEnoughStones = "EquipStrengthView.text12";          // 强化石不足
inline constexpr const char* wrongCareer = "GoodsInfoTester.text8";                 // 职业不符
inline constexpr const char* nameTooShort = "StartCreateRoleView.text1";            // 名字应为2至6个字
inline constexpr const char* nameTooLong = "StartCreateRoleView.text2";             // 名字应为2至6个字
inline constexpr const char* nameHasWrongCharacters = "StartCreateRoleView.text3";  // 只能用汉字、字母和数字，不能有空格或禁用词
inline constexpr const char* notAvailableYet = "HuaXingPanel.text2";                // 暂时无法获取，敬请期待
inline constexpr const char* eventNotRunning = "PopupTriggerHandler.text9";         // 活动未开启或已经结束
inline constexpr const char* realmsClosed = "SceneWorldMapView.text4";              // 天空幻境每天10:00至23:55开放
inline constexpr const char* rechargeClosed = "common.btnlabel13";                  // 充值暂未开放
inline constexpr const char* noFriendOnline = "ChaosPanel.text11";                  // 现在没有在线的好友
inline constexpr const char* noResetsLeft = "SceneTryCopyExpeditionPanel.text6";    // 今日重置次数已用完
inline constexpr const char* nothingToReset = "SceneTryCopyExpeditionPanel.text4";  // 还没有通过任何一关，无需重置
inline constexpr const char* noFightsHere = "scene.attackTips11";                   // 这里不能攻击其他玩家
inline constexpr const char* sortingBag = "BaggagePanel.text3";                     // 正在整理背包
inline constexpr const char* purchasePending = "NumberPanel.pending";               // 上一次购买还在处理，请稍候
inline constexpr const char* slowConnection = "Heartbeat.silence";                  // 网络不畅，请稍候…
// What has happened.
inline constexpr const char* bought = "common.btnlabel34";                     // 购买成功
inline constexpr const char* received = "common.btnlabel76";                   // 领取成功
inline constexpr const char* upgraded = "LeagueMessageReceiver.text5";         // 升级成功
inline constexpr const char* invitationSent = "ChaosMessageHandler.text2";     // 邀请已发出
inline constexpr const char* friendHasTeam = "ChaosMessageHandler.text4";      // 对方已经有队伍了
inline constexpr const char* friendOffline = "ChaosMessageHandler.text5";      // 对方不在线
inline constexpr const char* friendInDungeon = "ChaosMessageHandler.text7";    // 对方正在副本中，或正与首领交战
inline constexpr const char* seatTaken = "ChaosMessageHandler.text8";          // 这个位置已经有人了
inline constexpr const char* matchingFailed = "ZhanXianMessageHandler.text1";  // 匹配失败，请稍后再试
inline constexpr const char* leaderLeftTeam = "ChaosMessageHandler.text1";     // 队长离开了队伍
inline constexpr const char* dismissedFromTeam = "ChaosPanel.text16";          // 你已被请离队伍
// Questions.
inline constexpr const char* askReset = "SceneTryCopyExpeditionPanel.text5";      // 重置后将从第一位首领重新开始，确定重置吗？
inline constexpr const char* askSweepAll = "SceneTryCopyExpeditionPanel.text16";  // 花费%s钻石一键扫荡？
inline constexpr const char* askDraw = "ZhuanpanPanel.text6";                     // 确定花费%s钻石抽取吗？
}  // namespace Word

// Second keys for some of the words above. On another server, the two keys may have different texts, so old screens keep these keys. New
// screens use the words above.
namespace Synonym {
inline constexpr const char* ok = "MarryRingTip.text3";                  // 确定
inline constexpr const char* cancel = "FriendGiveGoldPanel.text7";       // 取消
inline constexpr const char* activate = "FabaoPanel.text3";              // 激活
inline constexpr const char* reset = "LeagueBossItemView.text1";         // 重置
inline constexpr const char* sweepAll = "SceneTryCopyLYPanel.text12";    // 一键扫荡
inline constexpr const char* eventOver = "OpenPanel.text29";             // 活动已结束
inline constexpr const char* player = "OpenView6sItem.text1";            // 玩家
inline constexpr const char* combat = "DrevoItemPanel.text3";            // 战力
inline constexpr const char* combatPower = "FiveEquipTip.text12";        // 战力
inline constexpr const char* timeLeftColon = "CopyTYFollowPanel.text2";  // 剩余时间：
inline constexpr const char* level = "common.btnlabel47";                // 级
inline constexpr const char* diamondAmount = "NewServerGiftViwe.text1";  // %s钻石
inline constexpr const char* notEnoughDiamonds = "WashGoldPanel.text6";  // 钻石不足
inline constexpr const char* tooFewDiamonds = "CombinedActive2.text3";   // 钻石不足
inline constexpr const char* notEnoughPoints = "GoodsTipII.text17";      // 积分不足
inline constexpr const char* rechargeClosed = "SceneController.text2";   // 充值暂未开放
}  // namespace Synonym
