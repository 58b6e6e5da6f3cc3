#pragma once
// Attempts that come back one by one, each after the same time. For whoever has used none, the time begins with the next use.
//
//   Tries<30 * 60> tries;   tries.recover(world.nowSeconds());   if (tries.used < MAX_TRIES) tries.use(world.nowSeconds());

namespace sandbox {

template <int RECOVERY_SECONDS>
struct Tries {
  int used = 0, nextAtSeconds = 0;  // when the next one comes back, if any was used
  void fields(auto& io) { io(used, nextAtSeconds); }

  bool canRecover(int nowSeconds) const { return used > 0 && nowSeconds >= nextAtSeconds; }
  void recover(int nowSeconds) {
    while (canRecover(nowSeconds)) {
      --used;
      nextAtSeconds += RECOVERY_SECONDS;
    }
  }
  void use(int nowSeconds) {
    if (used == 0) nextAtSeconds = nowSeconds + RECOVERY_SECONDS;
    ++used;
  }
};

}  // namespace sandbox
