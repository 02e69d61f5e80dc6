// Suppresses reports of leaks in graphics and sound drivers, and in SDL3, on which newer releases base SDL2.
// Linked into all programs that check for leaks.

extern "C" const char* __lsan_default_suppressions() {
    return "leak:libgallium\n"
           "leak:libEGL_mesa\n"
           "leak:libasound\n"
           "leak:libSDL3\n";
}
