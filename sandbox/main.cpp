// Runs the sandbox, a small game server for playing and testing, as a program.
#include <fcntl.h>
#include <sys/file.h>

#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <string>
#include <thread>

#include "core/split.h"
#include "data/static/table/table_loader.h"
#include "engine/base/json.h"
#include "engine/services/files.h"
#include "sandbox/sandbox.h"
#include "sandbox/server/world_clock.h"

namespace {

volatile std::sig_atomic_t stopSignals = 0;

template <class Clock>
int64_t msOf() {
  return std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now().time_since_epoch()).count();
}

auto dateOf(const std::string& file) {
  std::error_code missing;
  return std::filesystem::last_write_time(file, missing);
}

int printHelp(const std::string& mistake) {
  if (!mistake.empty()) std::fprintf(stderr, "This is not understood: %s\n", mistake.c_str());
  std::puts(
      "sandbox [--data FOLDER] [--heroes FILE] [FAULT=VALUE...]\n"
      "A small game world for this machine, on the port of the first server in res/config.json; its web pages have the next one.\n"
      "  --data    where the folder res/ lies; here if not given\n"
      "  --heroes  where accounts and heroes are kept; sandbox.db if not given\n"
      "--size and --user are for the client, which gets the same words.\n"
      "Faults, to see how a client copes with them: delay=300 version=51 turnAway=2 queue=5 truncate=TYPE hangUp=TYPE badLength=TYPE\n"
      "  unanswered=TYPE damagedPackets=1 webError=500");
  return mistake.empty() ? 0 : 2;
}

struct Options {
  std::string dataFolder = ".", heroesFile = "sandbox.db";
  sandbox::InjectedFaults injectedFaults;
  bool set(const std::string& name, const std::string& value);  // false if it is not understood
};

bool Options::set(const std::string& name, const std::string& value) {
  if (name == "--size" || name == "--user") return true;  // options of the client
  if (name == "--data") dataFolder = value;
  else if (name == "--heroes") heroesFile = value;
  else {
    auto number = toNumber(value);
    return number && injectedFaults.set(name, static_cast<int>(*number));
  }
  return true;
}

// While another sandbox serves the players, waits until it ends, and then takes its place. Returns nullptr if that is impossible or a
// signal has stopped the program; exitCode says which.
std::unique_ptr<sandbox::Listeners> takeTurn(const std::string& heroesFile, int port, int& exitCode) {
  const int lock = ::open((heroesFile + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  for (bool isWaiting = false;; isWaiting = true) {
    if (flock(lock, LOCK_EX | LOCK_NB) == 0)
      if (auto listeners = sandbox::Listeners::open(port, port + 1)) return listeners;
    if (errno != EADDRINUSE && errno != EWOULDBLOCK) {
      std::fprintf(stderr, "%s.lock or port %d or %d cannot be opened: %s.\n", heroesFile.c_str(), port, port + 1, std::strerror(errno));
      exitCode = 1;
      return nullptr;
    }
    if (!isWaiting) {
      std::printf("%s or port %d or %d is taken. Waiting until they are free.\n", heroesFile.c_str(), port, port + 1);
      std::fflush(stdout);
    }
    if (stopSignals) return nullptr;
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
  }
}

// After the first signal, the sandbox runs on until the last player has left. It also waits a while for players who closed the game inside
// a dungeon, so that they can continue there, unless the program or its tables have been rebuilt. A second signal ends it at once.
void run(sandbox::Sandbox& game, const std::string& program, const std::string& tables) {
  sandbox::WorldClock clock;
  auto buildDates = [&] { return std::pair(dateOf(program), dateOf(tables)); };
  const auto datesAtStart = buildDates();
  auto isNeeded = [&] { return !game.isEmpty() || (game.isAwaitingAnybody() && buildDates() == datesAtStart); };
  while (stopSignals == 0 || (stopSignals == 1 && isNeeded())) {
    game.step(clock.update(msOf<std::chrono::system_clock>(), msOf<std::chrono::steady_clock>()));
    // The database file was replaced or removed: ends without saving, so that the next sandbox begins with what is there now.
    if (stopSignals && game.isEmpty() && !game.store.hasItsFile()) std::_Exit(0);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
}

}  // namespace

int main(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; ++i) {
    std::string word = arguments[i];
    if (word == "--help") return printHelp("");
    if (word.starts_with("--") && i + 1 < count) word += std::string("=") + arguments[++i];
    size_t sign = word.find('=');
    if (sign == word.npos || !options.set(word.substr(0, sign), word.substr(sign + 1))) return printHelp(word);
  }
  for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { stopSignals = stopSignals + 1; });
  files::setFolders(options.dataFolder, "");
  if (!loadTables()) {
    std::fprintf(stderr, "There is no whole res/data/tepu.txt in %s. Build the target \"resources\" first.\n", options.dataFolder.c_str());
    return 1;
  }
  const int port = static_cast<int>(Json::parse(files::read("res/config.json").value_or(""))["servers"][0]["port"].asInt(6510));
  int exitCode = 0;
  auto listeners = takeTurn(options.heroesFile, port, exitCode);
  if (!listeners) return exitCode;
  sandbox::Sandbox game(options.heroesFile);
  game.injectedFaults = options.injectedFaults;
  game.world.random.seed(std::random_device{}());
  game.complaints.print = [](const std::string& line) { std::printf("client: %s\n", line.c_str()); };
  game.listen(std::move(listeners));
  std::signal(SIGPIPE, SIG_IGN);  // otherwise printing would end the program when nobody reads its output any more
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  std::printf("The sandbox listens on port %d, its web pages on http://127.0.0.1:%d\n", game.web.gamePort, game.web.port);
  run(game, arguments[0], options.dataFolder + "/res/data/tepu.txt");
}
