#pragma once
// The HTTP server. It has what a client needs before it connects to the game (update addresses, account login and gateway), and the pages
// of single features.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/json.h"
#include "engine/services/socket.h"
#include "sandbox/server/store.h"
#include "sandbox/server/trouble.h"
#include "sandbox/world.h"

namespace sandbox {

class Web {
 public:
  struct Answer {
    int status = 200;
    std::string body;
  };

  Web(World& world, const Trouble& trouble) : world_(world), store_(world.store), trouble_(trouble) {}
  void visit(std::unique_ptr<Transport> line);
  void step(int64_t now);
  Answer get(std::string_view request, std::string_view form = {});  // request: path and query; form: what was posted

  int port = 0, gamePort = 0;                               // ports of this server and of the game, which the answers contain
  std::map<std::string, std::string, std::less<>> packets;  // update packets for clients: a name such as "c539", and the zip file

 private:
  static Query readQuery(std::string_view text);
  struct Visit {
    std::unique_ptr<Transport> line;
    std::string request;
    int64_t since;
  };
  std::string login(const Query& query);
  Json serverEntry(int id, std::string_view title) const;
  std::string gate() const;
  std::string address(std::string_view path) const;
  std::string packetList() const;

  World& world_;
  Store& store_;
  const Trouble& trouble_;
  std::vector<Visit> visits_;
  int64_t now_ = 0;
};

}  // namespace sandbox
