// Feeds broken messages, settings, update packets and pictures to the engine.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/draw/textures.h"
#include "engine/services/services.h"
#include "engine/services/socket.h"
#include "engine/services/unpack.h"
#include "tests/fuzz/fuzz.h"
#include "tests/support/picture_folder.h"
#include "tests/support/zip.h"

namespace {
// A record made up for this test: a list inside a list, with lengths of different widths, 32 bits
// for the figures and 8 bits for a path.
struct Figures {
  struct Figure {
    int64_t id = 0;
    std::string name;
    std::vector<int16_t> path;
    void fields(auto& io) {
      io.number(id).text(name).template list<int8_t>(path, [](auto& each, int16_t& step) { each.int16(step); });
    }
  };
  std::vector<Figure> figures;
  void fields(auto& io) { io.template list<int32_t>(figures); }
};

// Joins two messages, so that the cutter has to find the border between them. The second has an
// empty body and a type for which no handler is registered.
std::string message() {
  ByteWriter out;
  out.record(Figures{{{1, "剑", {1, 2, 3}}, {2, "", {}}}});
  return MessageCutter::wrap(7, out.bytes()) + MessageCutter::wrap(8, "");
}

// Opening the file this way empties it first, so a short input leaves no rest of a longer one
// before it.
void write(const std::string& place, std::string_view bytes) { std::ofstream(place, std::ios::binary) << bytes; }
}  // namespace

static Fuzz messages("messages", {message()}, [](std::string_view bytes) {
  static Socket socket;
  socket.on(ServerMessage<Figures>(7), [](Figures& read) { EXPECT_LT(read.figures.size(), 1u << 20); });
  // New for each input, so the unfinished end of one input cannot become the beginning of the
  // next. The socket, in contrast, is shared.
  MessageCutter cutter;
  cutter.push(bytes);
  std::string body;
  for (int type; cutter.next(type, body);) socket.deliver(type, body);
});

static Fuzz json("json", {R"({"a":[1,-2.5e3,"剑\u5251\n",true,null],"b":{"c":{}}})"}, [](std::string_view bytes) {
  Json read = Json::parse(bytes);
  // Compares the written forms: text that was written once must be read back and written again
  // without a change, even if the input was broken.
  EXPECT_EQ(Json::parse(read.dump()).dump(), read.dump());
});

static Fuzz settings("settings", {R"({"name":"剑","server":-3,"music":true})"}, [](std::string_view bytes) {
  static TestFolder folder;
  write(folder / "storage.json", bytes);
  Storage storage;
  storage.open(folder / "storage.json");
  // In the sample this entry holds a text, so a number is asked of a value of another type.
  storage.number("name");
});

static Fuzz packets("packets", {createZip({{"res/a", "text"}, {"res/b/c", "more text"}})}, [](std::string_view bytes) {
  static TestFolder folder;
  write(folder / "packet.zip", bytes);
  unpackInto(folder / "packet.zip", folder / "aside", folder / "update");
  // Catches a leftover "aside" folder and also a file whose path in the archive leads out of it,
  // which would land here.
  for (auto& entry : std::filesystem::directory_iterator(folder / ""))
    EXPECT_TRUE(entry.path().filename() == "packet.zip" || entry.path().filename() == "update") << entry.path();
});

static Fuzz pictures("pictures",
                     {hex("89504e470d0a1a0a 0000000d49484452 0000000100000001 0802000000907753de 0000000c49444154 789c63f8cfc0000003010100 "
                          "18dd8db0 0000000049454e44ae426082"),
                      sampleFile("interlaced.png"), sampleFile("red.jpg")},
                     [](std::string_view bytes) { decodePicture(bytes); });

static Fuzz sheets("sheets", {R"({"image":"a.png","frames":{"btn/x.png":[0,1,2,2],"trimmed":[0,0,2,2,1,1,4,4]}})"},
                   [](std::string_view bytes) {
                     PictureFolder folder;
                     folder.writePicture("a.png", 4, 4, 0xFFFFFFFF);
                     write(folder / "a.json", bytes);
                     frames().add("a.json");
                     // Takes the frames out again, so that the next input, which uses the same
                     // name, starts without them.
                     frames().remove("a.json");
                   });
