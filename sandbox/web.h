#pragma once
// The web pages of the way in: update addresses, account login, gateway.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/services/socket.h"
#include "sandbox/store.h"
#include "sandbox/trouble.h"

namespace sandbox {

class Web {
 public:
  struct Answer {
    int status = 200;
    std::string body;
  };

  Web(Store& store, const Trouble& trouble) : store_(store), trouble_(trouble) {}
  void visit(std::unique_ptr<Transport> line);
  void step(int64_t now);
  Answer get(std::string_view request);  // path and query

  int port = 0, gamePort = 0;                               // where the answers point to
  std::map<std::string, std::string, std::less<>> packets;  // offered to clients: name such as "c539", and the zip file

 private:
  using Query = std::map<std::string, std::string, std::less<>>;
  static Query readQuery(std::string_view text);
  struct Visit {
    std::unique_ptr<Transport> line;
    std::string request;
    int64_t since;
  };
  std::string login(const Query& query);
  std::string gate() const;
  std::string address(std::string_view path) const;
  std::string packetList() const;

  Store& store_;
  const Trouble& trouble_;
  std::vector<Visit> visits_;
  int64_t now_ = 0;
};

}  // namespace sandbox
