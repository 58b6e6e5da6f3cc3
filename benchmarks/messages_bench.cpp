/*
 * Measures how long a socket takes to hand a message to its handler, and whether it allocates
 * memory for that. Each record names its fields in fields(), and bytes() uses this to write the
 * message bodies in advance, so writing is not timed. The bodies then go to deliver() under the
 * number with which their handler was registered.
 */
#include "benchmarks/bench.h"
#include "engine/services/socket.h"

namespace {
// About as large as the server's data of a figure on the map.
struct Figure {
  int64_t id = 0;
  std::string name;
  int8_t career = 0, sex = 0;
  int16_t level = 0, x = 0, y = 0;
  int32_t health = 0, fullHealth = 0;
  bool mounted = false;
  // The order of these calls is the order of the fields in the message.
  void fields(auto& io) {
    io.number(id).text(name).byte(career).byte(sex).int16(level).int16(x).int16(y).int32(health).int32(fullHealth).boolean(mounted);
  }
};
struct Figures {
  std::vector<Figure> all;
  void fields(auto& io) { io.template list<int16_t>(all); }
};
struct Step {
  int64_t id = 0;
  int16_t x = 0, y = 0;
  void fields(auto& io) { io.number(id).int16(x).int16(y); }
};
template <class Record>
std::string bytes(const Record& record) {
  ByteWriter out;
  out.record(record);
  return out.take();
}
}  // namespace

static Bench messages("messages", [] {
  int64_t sum = 0;
  Socket socket;
  // back() needs a list that is not empty; the one below holds 64 figures.
  socket.on(ServerMessage<Figures>(1), [&](Figures& read) { sum += read.all.back().id; });
  socket.on(ServerMessage<Step>(2), [&](Step& read) { sum += read.x; });
  std::string list = bytes(Figures{std::vector<Figure>(64, {1, "云中客", 1, 0, 50, 10, 20, 900, 1000, true})}), step = bytes(Step{1, 2, 3});
  printValue("a list of 64 figures, " + std::to_string(list.size()) + " bytes", measureNs([&] { socket.deliver(1, list); }) / 1000, "us",
             "<6");
  printValue("a message of one step", measureNs([&] { socket.deliver(2, step); }), "ns", "<100");
  int64_t before = allocationCount();
  for (int i = 0; i < 1000; ++i) socket.deliver(2, step);
  int64_t made = allocationCount() - before;  // counted before the call of printValue(), which allocates memory too
  printValue("allocations for 1000 steps", static_cast<double>(made), "", "<1");
});
