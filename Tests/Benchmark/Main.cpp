/*
 * Runs the registered benchmarks while an OwnHome stands, whose callback names the path on stderr
 * and aborts; an unknown argument ends it with 1.
 */
#include "Tests/OwnHome.h"

#include <benchmark/benchmark.h>

#include <cstdio>

int main(int argc, char** argv)
{
    const OwnHome home([](const std::string& path) {
        std::fprintf(stderr, "A benchmark must not write '%s': it isn't its own\n", path.c_str());
        std::abort();
    });
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv))
        return 1;
    benchmark::RunSpecifiedBenchmarks();
}
