/*
 * Drives the packet updater through downloading, unpacking and removing an update, with the files
 * in a temporary folder. The fixture turns the updater's callbacks into strings such as "status
 * 6", and waitForEvents() runs the services until enough of them have come. A test either
 * downloads a packet or writes it straight to where unpack() looks for it. Unpacking reports
 * status 5 and then either status 6 or, for a refused packet, error 3.
 */
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "engine/services/files.h"
#include "engine/services/services.h"
#include "tests/support/folder.h"
#include "tests/support/log_capture.h"
#include "tests/support/steps.h"
#include "tests/support/web_server.h"
#include "tests/support/zip.h"

namespace fs = std::filesystem;

namespace {
std::string replaced(std::string text, const std::string& from, const std::string& to) {
  // The search goes on behind the inserted text, so a replacement that contains the searched text
  // does not loop. The searched text must not be empty. A zip holds each name twice, so every
  // occurrence has to change.
  for (size_t at = text.find(from); at != text.npos; at = text.find(from, at + to.size())) text.replace(at, from.size(), to);
  return text;
}

struct Updater : testing::Test, Owner {
  LogCapture log;
  TestFolder folder;
  std::vector<std::string> events;
  int percent = 0;

  Updater() {
    files::setFolders(folder / "shipped", folder / "user");
    // The numbers in the expected strings are the values of the enums, so reordering Error or
    // Status changes what these tests expect.
    packetUpdater().onError(*this, [this](PacketUpdater::Error error, std::string) { events.push_back("error " + std::to_string(error)); });
    packetUpdater().onStatus(*this, [this](PacketUpdater::Status status) { events.push_back("status " + std::to_string(status)); });
    packetUpdater().onProgress(*this, [this](int now) { percent = now; });
  }
  // The test server is global and would otherwise go on answering in the next test.
  ~Updater() override { http::setTestServer({}); }
  std::vector<std::string> waitForEvents(size_t count) {
    // Nothing may have arrived yet: this finds surplus events of the step before, and callbacks
    // made directly inside download() or unpack().
    EXPECT_TRUE(events.empty());
    EXPECT_TRUE(runServicesUntil([&] { return events.size() >= count; }));
    return std::exchange(events, {});
  }
  void writePacket(const std::string& packet) { files::writeAtomically(files::userFolder() + "/packet.zip", packet); }
};
using Events = std::vector<std::string>;
}  // namespace

TEST_F(Updater, FetchesAndUnpacksAPacket) {
  // These two leave a file where the packet needs a folder and a folder where it needs a file;
  // unpacking has to replace both.
  files::writeAtomically(files::updateFolder() + "/res/was-a-file", "");
  files::writeAtomically(files::updateFolder() + "/res/was-a-folder/a", "");
  std::string packet = createZip({{"./", "", S_IFDIR | 0755},
                                  {"res/", "", S_IFDIR | 0755},
                                  {"./res/剑.txt", "new"},
                                  {"res/was-a-file/b", "b"},
                                  {"res/was-a-folder", "c"}});
  WebServer server([&](const std::string& path) { return path == "/c539.zip" ? WebServer::ok(packet) : "HTTP/1.1 404 Not Found\r\n\r\n"; });
  // The server knows only c539.zip, so this gets a 404 and must leave no download behind.
  packetUpdater().download(server.url("/c540.zip"));
  EXPECT_EQ(waitForEvents(1), Events{"error 1"});
  EXPECT_FALSE(packetUpdater().hasDownload());
  packetUpdater().download(server.url("/c539.zip"));
  EXPECT_EQ(waitForEvents(1), Events{"status 4"});
  EXPECT_EQ(percent, 100);
  EXPECT_TRUE(packetUpdater().hasDownload());
  packetUpdater().unpack();
  EXPECT_EQ(waitForEvents(2), (Events{"status 5", "status 6"}));
  EXPECT_EQ(files::read("res/剑.txt"), "new");
  EXPECT_EQ(files::read("res/was-a-file/b"), "b");
  EXPECT_EQ(files::read("res/was-a-folder"), "c");
  EXPECT_EQ(fs::status(files::diskPath("res/剑.txt")).permissions() & fs::perms::owner_exec,
            fs::perms::none);  // updates contain no programs
  packetUpdater().deleteDownload();
  EXPECT_FALSE(packetUpdater().hasDownload());
}

TEST_F(Updater, KeepsFilesThatThePlayerHasChanged) {
  auto install = [&] {
    writePacket(createZip({{"res/sword", "new"}, {"res/window", "new"}}));
    packetUpdater().unpack();
    EXPECT_EQ(waitForEvents(2).back(), "status 6");
  };
  // Stands for the player: it overwrites an installed file without telling the updater.
  auto draw = [](const char* path) { files::writeAtomically(files::updateFolder() + "/" + path, "drawn"); };
  install();
  draw("res/window");
  // The window differs from what was installed, so it is set aside as window.own before the new
  // one is written. The sword is unchanged and gets no copy.
  install();
  EXPECT_EQ(files::read("res/window"), "new");
  EXPECT_EQ(files::read("res/window.own"), "drawn");
  EXPECT_FALSE(files::exists("res/sword.own"));
  draw("res/window");
  files::recordUpdatedFiles(files::updateFolder(), "res/shield\n");  // older builds noted no checksum
  draw("res/shield");
  // The untouched sword is deleted and the changed window survives. The shield has no checksum to
  // compare with, so it is kept as shield.own.
  files::removeUpdate();
  EXPECT_FALSE(files::exists("res/sword"));
  EXPECT_EQ(files::read("res/window"), "drawn");
  EXPECT_EQ(files::read("res/shield.own"), "drawn");
}

TEST_F(Updater, AHostilePacketChangesNothing) {
  // "good text" and "evil text" both have 9 bytes, so swapping them leaves the sizes and offsets
  // right and only the checksum wrong. Cutting 30 bytes off the end removes the zip's closing
  // record, which has at least 22.
  std::string good = createZip({{"res/a", "good text"}, {"res/b", "b"}});
  // Many packets begin with a valid res/a, so that an unpacker which wrote entries before checking
  // the rest would leave that file behind.
  struct {
    const char* about;
    std::string packet;
  } cases[] = {
      {"no packet at all", "<html>"},
      {"cut off", good.substr(0, good.size() - 30)},
      {"a wrong checksum", replaced(good, "good text", "evil text")},
      {"upwards", createZip({{"res/a", "a"}, {"../outside", "x"}})},
      {"upwards from within", createZip({{"res/a", "a"}, {"res/../../outside", "x"}})},
      {"absolute", createZip({{"res/a", "a"}, {folder / "outside", "x"}})},
      {"a drive", createZip({{"res/a", "a"}, {"C:outside", "x"}})},
      {"a file outside res/", createZip({{"res/a", "a"}, {"resVersion.txt/x", "x"}})},
      {"a link", createZip({{"res/a", "a"}, {"res/link", "/etc", S_IFLNK | 0777}})},
      {"one name twice", replaced(createZip({{"res/a", "a"}, {"res/b", "b"}}), "res/b", "res/a")},
      {"one name in two spellings", createZip({{"res/a", "a"}, {"res//a", "b"}, {"res/z", "z"}})},
      {"a name that is too long", createZip({{"res/a", "a"}, {"res/" + std::string(300, 'n'), "b"}})},
      {"a folder whose name is too long", createZip({{"res/a", "a"}, {"res/" + std::string(300, 'n') + "/b", "b"}})},
      {"a name like a message about the disk", createZip({{"res/cannot write", "a"}, {"res/cannot write/b", "b"}})},
      {"a file that is a folder too", createZip({{"res/a", "a"}, {"res/a/b", "b"}})},
      // The list of files says that "good text" has 4 GiB.
      {"too large", replaced(good, std::string("\x09\0\0\0\x09\0\0\0", 8), std::string("\x09\0\0\0\xFE\xFF\xFF\xFF", 8))},
  };
  for (auto& one : cases) {
    writePacket(one.packet);
    packetUpdater().unpack();
    EXPECT_EQ(waitForEvents(2), (Events{"status 5", "error 3"})) << one.about;
    // The whole folder must be missing, which works because nothing has been installed before in
    // this test.
    EXPECT_TRUE(!fs::exists(files::updateFolder())) << one.about;
    EXPECT_FALSE(fs::exists(folder / "outside")) << one.about;
    EXPECT_FALSE(fs::exists(folder / "user/outside")) << one.about;
    // A refusal does not delete the packet; the next pass overwrites it.
    EXPECT_TRUE(packetUpdater().hasDownload());
  }
  writePacket(good);
  packetUpdater().unpack();
  EXPECT_EQ(waitForEvents(2).back(), "status 6");  // the refused packets have left nothing behind
}

TEST_F(Updater, LogsWhyAPacketCannotBeWritten) {
  // With a file in place of the user folder the packet cannot be stored, and the log must carry
  // the system's reason.
  files::writeAtomically(folder / "user", "a file in the place of the folder");
  http::setTestServer([](std::string_view) { return "packet"; });
  // The address has a query so that the last check can show that it stays out of the log.
  packetUpdater().download("http://server/c1.zip?token=secret");
  EXPECT_EQ(waitForEvents(1), Events{"error 0"});
  EXPECT_TRUE(log.has("Not a directory"));
  EXPECT_FALSE(log.has("secret"));
}
