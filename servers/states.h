#pragma once

#include <map>
#include <memory>
#include <typeindex>

namespace servers {

// Features keep their own data with an account, a connection, a guild or the servers as a whole:
// `player.state<PowderMall>()`. It is made at first use, from its owner if it has such a constructor.
template <class Owner>
class HasStates {
 public:
  template <class T>
  T& state() {
    std::shared_ptr<void>& kept = states_[typeid(T)];
    if (!kept) {
      if constexpr (!std::is_aggregate_v<T> && std::is_constructible_v<T, Owner&>)
        kept = std::make_shared<T>(static_cast<Owner&>(*this));
      else
        kept = std::make_shared<T>();
    }
    return *static_cast<T*>(kept.get());
  }

 protected:
  void dropStates() { std::exchange(states_, {}); }  // a state that ends may still ask for another one

 private:
  std::map<std::type_index, std::shared_ptr<void>> states_;
};

}  // namespace servers
