#include <benchmark/benchmark.h>

#include "engine/log_output.h"

int main(int argc, char** argv) {
  engine::setLogOutput(nullptr);  // writing the log would be measured, too
  benchmark::Initialize(&argc, argv);
  if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
  benchmark::RunSpecifiedBenchmarks();
}
