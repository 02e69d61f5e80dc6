#include <SDL_hints.h>
#include <benchmark/benchmark.h>

#include <cstdlib>

int main(int count, char** arguments) {
    // Lets Ctrl+C end the program. SDL would turn it into an event, which nobody reads here.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return EXIT_FAILURE;
    benchmark::RunSpecifiedBenchmarks();
    return EXIT_SUCCESS;
}
