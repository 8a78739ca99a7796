#include <cstdio>
#include <set>

#include <sys/wait.h>
#include <unistd.h>

#include "benchmarks/figure.h"
#include "platform/core/memory.h"
#include "platform/core/singleton.h"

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
  int result = 0;
  for (auto* figure : figures) {
    if (!wanted.empty() && !wanted.contains(figure->name)) continue;
    // Each has a process of its own, so that it doesn't depend on what the others have left behind.
    pid_t child = fork();
    if (child == 0) {
      figure->measure();
      platform::AnySingleton::resetAll();
      return 0;
    }
    int status = 0;
    if (child < 0 || waitpid(child, &status, 0) < 0 || status != 0) result = 1;
  }
  return result;
}
