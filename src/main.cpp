#include <cstdio>

int main() {
  std::puts("pavlek");
  return 0;
}
