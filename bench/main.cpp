#include <SDL_hints.h>
#include <benchmark/benchmark.h>

#include <cstdlib>

int main(int count, char** arguments) {
    // Ctrl+C ends the program: SDL would make an event of it, which nobody reads here.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return EXIT_FAILURE;
    benchmark::RunSpecifiedBenchmarks();
    return EXIT_SUCCESS;
}
