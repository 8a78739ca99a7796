#include <cstdio>
#include <set>

#include "benchmarks/figure.h"
#include "platform/core/memory.h"
#include "platform/core/one.h"

/// Runs all benchmarks, or only those that the command line names.
int main(int argc, char** argv) {
  platform::keepMemory();
  std::set<std::string_view> wanted(argv + 1, argv + argc);
  auto figures = Figure::all();
  std::ranges::sort(figures, {}, &Figure::name);
  for (auto name : wanted) {
    if (std::ranges::find(figures, name, &Figure::name) != figures.end()) continue;
    std::fprintf(stderr, "no figure is called %s; there are:", std::string(name).c_str());
    for (auto* figure : figures) std::fprintf(stderr, " %s", std::string(figure->name).c_str());
    std::fprintf(stderr, "\n");
    return 1;
  }
  for (auto* figure : figures) {
    if (!wanted.empty() && !wanted.contains(figure->name)) continue;
    figure->measure();
    std::fflush(stdout);
    platform::AnyOne::resetAll();
  }
}
