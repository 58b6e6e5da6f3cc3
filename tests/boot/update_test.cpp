/*
 * Runs whole clients against an update server made of a map and checks that updates are installed,
 * continued after a stop and survived when they are broken. The map gives the reply for each file
 * name and can be changed while a client runs; the list of requested files shows what was
 * downloaded and how often. What a client installs stays in the user folder, so a second client
 * with the same folder shows what the next start finds. The UpdateList tests check the reading of
 * the two server lists without a client.
 */
#include <fcntl.h>
#include <sys/file.h>
#include <sys/resource.h>

#include <csignal>
#include <map>

#include "boot/update_list.h"
#include "core/events/global.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "engine/base/bytes.h"
#include "tests/boot/running_client.h"
#include "tests/support/zip.h"

namespace {
const std::string ADDRESS = "https://update.example.com/";

// An update server with two update packets of the same version. Tests change its answers.
struct UpdateTest : testing::Test {
  TestFolder folder;
  // A line of version.txt is a kind, given by a letter, and a version. The client starts with
  // version 538, so only the two packets of 539 are new.
  std::map<std::string, std::string> web{{"url.txt", "-1###" + ADDRESS},
                                         {"version.txt", "c538\nd538\nf538\nc539\nf539\n"},
                                         {"c539.zip", createZip({{"res/news/first.txt", "1"}})},
                                         {"f539.zip", createZip({{"res/news/second.txt", "2"}})}};
  std::vector<std::string> requestedFiles;

  UpdateTest() {
    // Only the file name counts, without folder and query, so the same map answers for whatever
    // address the client uses. A name that is not in the map gives an empty reply, which the
    // client takes for a failed download.
    http::setTestServer([this](std::string_view url) {
      std::string name(url.substr(url.rfind('/') + 1));
      name = name.substr(0, name.find('?'));
      requestedFiles.push_back(name);
      return web[name];
    });
  }
  ~UpdateTest() override {
    http::setTestServer({});
    // The texts are global and may come from a test's packet, so they are cleared for the next
    // test.
    clearTexts();
  }
  int countRequests(const std::string& name) const {
    return static_cast<int>(std::count(requestedFiles.begin(), requestedFiles.end(), name));
  }
  std::string userFolder() { return folder / "user"; }
};

// While a FullDisk exists, no file can grow beyond `bytes`, as on a full disk.
struct FullDisk {
  rlimit before;
  explicit FullDisk(rlim_t bytes) {
    // A write beyond the limit raises this signal, which would end the whole test program. When it
    // is ignored, the write fails with an error that the client can handle.
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    rlimit small = before;
    // Only the soft limit is lowered. The hard one stays, so the destructor may raise the soft one
    // again without special rights.
    small.rlim_cur = bytes;
    setrlimit(RLIMIT_FSIZE, &small);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
};
}  // namespace

TEST_F(UpdateTest, InstallsNewPacketsOnce) {
  {
    RunningClient client(userFolder());
    ASSERT_TRUE(client.waitForGame());
    EXPECT_EQ(files::read("res/news/first.txt"), "1");
    EXPECT_EQ(files::read("res/news/second.txt"), "2");
    EXPECT_EQ(globalData.config.resVersion, 539);
  }
  // Starts with the folder that the first client has filled, so one request for c539.zip in total
  // means that the second start downloaded nothing.
  RunningClient again(userFolder());
  ASSERT_TRUE(again.waitForGame());
  EXPECT_EQ(countRequests("c539.zip"), 1);
  EXPECT_EQ(globalData.config.resVersion, 539);

  size_t servers = globalData.config.server_list.size();  // to compare after a restart of the client during the game
  again.restart();
  ASSERT_TRUE(again.waitForGame());
  EXPECT_EQ(globalData.config.server_list.size(), servers);
}

// Whatever fails, the player learns why, and the client tries again by itself or starts with what it has.
TEST_F(UpdateTest, TellsWhatFailsAndGoesOn) {
  struct Case {
    const char *file, *broken, *words;
  };
  // A packet cut off after 40 bytes arrives, but cannot be unpacked. It must be called damaged,
  // not unreachable.
  const std::string half = web["f539.zip"].substr(0, 40);
  // The words looked for in the tips mean "incomplete", "cannot connect" and "damaged". The first
  // list breaks off within its second line, so it names no packet of kind f.
  for (auto& each : {Case{"version.txt", "c538\nd5", "不完整"}, Case{"version.txt", "", "连不上"}, Case{"c539.zip", "", "连不上"},
                     Case{"f539.zip", half.c_str(), "已损坏"}}) {
    SCOPED_TRACE(std::string(each.file) + each.words);
    const std::string good = std::exchange(web[each.file], each.broken);
    {
      // Skipping and mending get folders of their own, named after the case, so that neither finds
      // packets installed by the other.
      RunningClient client(folder / (each.file + std::string(each.words) + " skipped"));
      ASSERT_TRUE(client.waitForTip(each.words));
      client.tap("skipBtn");
      ASSERT_TRUE(client.waitForGame());
      // This holds even where c539 was fine and only f539 failed: the version rises only when its
      // packets are all installed.
      EXPECT_EQ(globalData.config.resVersion, 538);
    }
    RunningClient client(folder / (each.file + std::string(each.words) + " mended"));
    ASSERT_TRUE(client.waitForTip(each.words));
    // The server is mended while the tip is shown, and nothing is tapped: the client has to try
    // again by itself.
    web[each.file] = good;
    ASSERT_TRUE(client.waitForGame());
    EXPECT_EQ(globalData.config.resVersion, 539);
  }
  web["url.txt"] = "";
  RunningClient client(userFolder());
  EXPECT_TRUE(client.waitForGame());
}

// The client is closed after one frame, then after two, and so on, until the update is complete.
TEST_F(UpdateTest, GoesOnAfterAnyStop) {
  bool done = false;
  // The folder is the same in each round, so a client continues with whatever the one before left
  // behind. The bound of 200 ends the loop if the update never gets done.
  for (int frames = 1; !done && frames < 200; ++frames) {
    RunningClient client(userFolder());
    app().runFrames(frames);
    done = globalData.config.resVersion == 539 && client.waitForGame();
    // The rule behind this: version 539 may be reported only when the files of both packets are
    // there.
    EXPECT_TRUE(!done || (files::exists("res/news/first.txt") && files::exists("res/news/second.txt")));
  }
  EXPECT_TRUE(done);
}

TEST_F(UpdateTest, AnOutdatedBackupAddressHidesNoPacket) {
  web["url.txt"] = "-1###" + ADDRESS + "\n19999###https://backup.example.com/";
  // The main address refuses c539.zip once, which sends the client to the backup. The backup's
  // list ends at 538 and it has no packets, so a client that trusted this list would stop at 538.
  http::setTestServer([this, fails = true](std::string_view url) mutable -> std::string {
    std::string name(url.substr(url.rfind('/') + 1));
    name = name.substr(0, name.find('?'));
    if (url.find("backup") != url.npos) return name == "version.txt" ? "c538\nd538\nf538\n" : "";
    // The exchange runs only for c539.zip, so no other request uses up the single failure.
    return name == "c539.zip" && std::exchange(fails, false) ? "" : web[name];
  });
  RunningClient client(userFolder());
  ASSERT_TRUE(client.waitForGame());
  EXPECT_EQ(globalData.config.resVersion, 539);
}

TEST_F(UpdateTest, AWithdrawnPacketKeepsNobodyWaiting) {
  web["f539.zip"] = "";
  RunningClient client(userFolder());
  ASSERT_TRUE(client.waitForTip("连不上"));
  // The client is already waiting for f539, so it must read the list again to learn that 540 has
  // replaced it. The lines d538 and f538 stay because a list without one of these kinds counts as
  // incomplete.
  web["version.txt"] = "c540\nd538\nf538\n";
  web["c540.zip"] = createZip({{"res/news/first.txt", "3"}});
  ASSERT_TRUE(client.waitForGame());
  EXPECT_EQ(files::read("res/news/first.txt"), "3");
  EXPECT_EQ(globalData.config.resVersion, 540);
}

TEST_F(UpdateTest, WaitsForAnotherClientThatInstalls) {
  std::filesystem::create_directories(userFolder());
  // The lock is taken on the user folder itself. A flock belongs to the opened file, not to the
  // process, so this one keeps the client out although both run in the same process.
  int other = open(userFolder().c_str(), O_RDONLY);
  ASSERT_EQ(flock(other, LOCK_EX), 0);
  RunningClient client(userFolder());
  ASSERT_TRUE(client.waitForTip("c539"));
  app().runFrames(100);
  // The tip already names the packet, but nothing may be downloaded while the other holds the
  // lock.
  EXPECT_EQ(countRequests("c539.zip"), 0);
  ASSERT_TRUE(client.waitForTip("另一个游戏窗口")) << "the other client may never finish";
  EXPECT_TRUE(client.updateView()->at<Widget>("skipBtn").onScene());
  // Closing the only descriptor gives up the lock, and the client goes on without a tap.
  close(other);
  ASSERT_TRUE(client.waitForGame());
  EXPECT_EQ(globalData.config.resVersion, 539);
}

TEST_F(UpdateTest, KeepsADownloadedPacketWhileTheDiskIsFull) {
  // 100000 equal letters shrink to a small packet. It can be stored under the limit of 20000
  // bytes, but the unpacked file cannot, so the failure comes after the download.
  web["c539.zip"] = createZip({{.name = "res/news/first.txt", .text = std::string(100000, 'x'), .isCompressed = true}});
  {
    // Declared before the client and therefore destroyed after it, so the disk stays full until
    // the client is closed.
    FullDisk full(20000);
    RunningClient client(userFolder());
    ASSERT_TRUE(client.waitForTip("存储空间"));
  }
  RunningClient client(userFolder());
  ASSERT_TRUE(client.waitForGame());
  EXPECT_EQ(files::read("res/news/first.txt").value_or("").size(), 100000u);
  // One request for both clients: the second one unpacked the packet that the first had kept.
  EXPECT_EQ(countRequests("c539.zip"), 1);
}

// In place of a broken file, the client uses the shipped one. It downloads the update packet a second time, but not a third time.
TEST_F(UpdateTest, ABrokenFileOfAnUpdateKeepsNobodyOut) {
  // The files are broken in different ways: "{" cannot be read at all, "{}" can but describes no
  // view, and the logo is well-formed but far too large.
  const std::pair<std::string, std::string> cases[] = {
      {paths::getUIJson("loginView"), "{"},
      {paths::getUIJson("loginView"), "{}"},
      {paths::getUIDataPath(), "["},
      {paths::getConfigPath(), "\x05\x01\xff\xff"},
      {paths::getPlatFromPath("", "logo.png"), R"(<svg width="20000" height="20000"></svg>)"},
  };
  for (int number = 0; auto& [path, broken] : cases) {
    SCOPED_TRACE(path);
    web["c539.zip"] = createZip({{path, broken}});
    // Each case begins with no requests and a new folder, so the counts below are its own.
    requestedFiles.clear();
    std::string home = folder / std::to_string(++number);
    // The number of downloads so far, after each of three starts: the second start fetches the
    // packet again, the third leaves it at 2.
    for (int fetched : {1, 2, 2}) {
      RunningClient client(home);
      ASSERT_TRUE(client.waitForGame());
      // The file is no longer found in the player's folder, so the shipped one has taken its
      // place.
      EXPECT_TRUE(client.runUntil([&] { return !files::diskPath(path).starts_with(home); }));
      EXPECT_EQ(files::readFromDisk(home + "/update/" + path + ".broken"), broken) << "kept, because the player may have made it";
      EXPECT_TRUE(app().scene()->find("quickBtn"));
      EXPECT_EQ(countRequests("c539.zip"), fetched);
    }
  }
}

TEST_F(UpdateTest, TextsMissingFromACutOffUpdateComeFromTheShippedOnes) {
  // The language file breaks off within its second key. The whole first line must still count,
  // text7 must come from the shipped file, and so must a description, as the packet's description
  // file holds a single byte.
  web["c539.zip"] = createZip({{paths::getLanguagePath(), "GameUpdate.text1=新的\nGameUpd"}, {paths::getDescriptPath(), "\x05"}});
  RunningClient client(userFolder());
  ASSERT_TRUE(client.waitForGame());
  EXPECT_EQ(texts("GameUpdate.text1"), "新的");
  EXPECT_NE(texts("GameUpdate.text7"), "");
  EXPECT_NE(descriptions("20121"), "");
}

TEST_F(UpdateTest, AFileThatWouldFillTheMemoryIsNotRead) {
  std::string huge = userFolder() + "/update/" + paths::getUIDataPath();
  files::writeAtomically(huge, "");
  // 2 to the power of 40 bytes, a tebibyte: reading it as a whole would end the client.
  std::filesystem::resize_file(huge, uintmax_t{1} << 40);  // a sparse file, which needs no room on the disk
  RunningClient client(userFolder());
  EXPECT_TRUE(client.waitForGame());
  EXPECT_TRUE(app().scene()->find("quickBtn"));
}

TEST_F(UpdateTest, ForgetsOldFilesWhenTheBuildIsNewer) {
  ASSERT_TRUE(RunningClient(userFolder()).waitForGame());
  // Makes the installed update look as if it belonged to version 100, older than the 538 of the
  // build.
  files::writeAtomically(userFolder() + "/update/resVersion.txt", "100");
  files::writeAtomically(userFolder() + "/update/res/news/own.txt", "put there by the player");
  // Without an address nothing can be downloaded, so first.txt cannot come back and hide that it
  // was removed. The player's own file came from no packet and must stay.
  web["url.txt"] = "";
  RunningClient client(userFolder());
  ASSERT_TRUE(client.waitForGame());
  EXPECT_FALSE(files::exists("res/news/first.txt"));
  EXPECT_TRUE(files::exists("res/news/own.txt"));
  EXPECT_EQ(globalData.config.resVersion, 538);
}

TEST_F(UpdateTest, StoresForWhichBuildAnIncompleteUpdateWasMade) {
  web["f539.zip"] = "";
  RunningClient client(userFolder());
  ASSERT_TRUE(client.waitForTip("连不上"));
  ASSERT_TRUE(files::exists("res/news/first.txt"));
  // The file still says 538 although c539 is installed, because f539 is missing. A newer build
  // compares itself with this number when it decides whether to forget old files.
  EXPECT_EQ(files::readFromDisk(userFolder() + "/update/resVersion.txt"), "538");
}

TEST(UpdateList, ChoosesPacketsByChannelAndVersion) {
  // Mixes both line ends with an empty line, an unknown word and a name that contains dots and a
  // backslash. None of these may appear among the packets or spoil the lines after them.
  const std::string file = "h1.2,h1.3\r\nc539\nd541\nf540\n\nu..\\x\nv540,v542\na1,a2,a3\nzzz\n";
  struct Case {
    int sdkId, resVersion, addition;
    const char* names;
  };
  // Packets come in the order of their versions, and f before v within 540. The a packets are
  // compared with the addition instead: with 1, a2 and a3 are new. The channel 56 gets no c, d or
  // f packets, only v542.
  for (auto& each : {Case{0, 538, 0, ""}, Case{SELF_UPDATING_SDK_ID, 538, 0, "c539 f540 v540 d541 v542 "}, Case{56, 541, 1, "a2 a3 v542 "},
                     Case{21, 542, 0, ""}}) {
    std::string names;
    for (auto& packet : newerPackets(readUpdateList(file), each.sdkId, each.resVersion, each.addition)) names += packet.name + " ";
    EXPECT_EQ(names, each.names);
  }
  EXPECT_EQ(readUpdateList(file).reviewed, (std::vector<std::string>{"1.2", "1.3"}));
  // A "d" without a version does not count, so d is missing just like f.
  EXPECT_EQ(readUpdateList("c539\nd\n").missingKinds, "df");
}

TEST(UpdateList, FindsTheAddressOfTheChannel) {
  // A backup's number lies 20000 above the one it stands in for: 20000 belongs to 0. Channel 22
  // has no line and gets the address of 0 with its backup, while 21 has its own line and gets only
  // that. The line with too few signs is skipped.
  const std::string file = "-1###one\r\n0###two\r\n20000###backup\r\n21###three\r\nbad##a#b\r\n20030###only";
  using List = std::vector<std::string>;
  struct Case {
    int sdkId;
    List addresses;
  };
  for (auto& each : std::initializer_list<Case>{{0, {"one"}}, {SELF_UPDATING_SDK_ID, {"one"}}, {21, {"three"}}, {22, {"two", "backup"}}})
    EXPECT_EQ(updateAddresses(file, each.sdkId), each.addresses);
  EXPECT_EQ(updateAddresses("20000###backup", 22), List{"backup"});
}

TEST_F(UpdateTest, Looks) {
  // The failing download holds the screen still at its tip while the picture is taken.
  web["c539.zip"] = "";
  for (auto [width, height] : {std::pair{960, 640}, std::pair{1280, 720}}) {
    RunningClient client(folder / std::to_string(width), SELF_UPDATING_SDK_ID, {.width = width, .height = height});
    ASSERT_TRUE(client.waitForTip("连不上"));
    client.savePicture("update_" + std::to_string(width));
  }
}

// A small edition of the game downloads its pictures later, in packs. A pack that fails is requested again, and a complete one is kept.
TEST_F(UpdateTest, FetchesTheMissingPictures) {
  ByteWriter second;
  second.int32(2);
  // The number 2 in this file makes the client continue with packs 3 and 4.
  files::writeAtomically(userFolder() + "/update/res/image/imageConfig.txt", second.bytes());
  web["p3.zip"] = createZip({{"res/image/three.txt", "3"}});
  {
    RunningClient client(userFolder());
    ASSERT_TRUE(client.waitForGame());
    EXPECT_FALSE(globalData.isExtImageLoaded);
    bus().dispatch(GlobalEventType::global_loadExtImage);
    // Pack 4 is missing, so it is requested four times before the client gives up and closes the
    // update view. The pictures must not count as loaded then.
    EXPECT_TRUE(client.runUntil([&] { return countRequests("p4.zip") == 4 && !client.updateView(); }));
    EXPECT_FALSE(globalData.isExtImageLoaded);
  }
  web["p4.zip"] = createZip({{"res/image/four.txt", "4"}});
  RunningClient client(userFolder());
  ASSERT_TRUE(client.waitForGame());
  bus().dispatch(GlobalEventType::global_loadExtImage);
  EXPECT_TRUE(client.runUntil([] { return globalData.isExtImageLoaded; }));
  // Requests of both clients are counted together, so the second client has used the pack 3 that
  // was already there.
  EXPECT_EQ(countRequests("p3.zip"), 1);
  EXPECT_TRUE(files::exists("res/image/four.txt"));
}
