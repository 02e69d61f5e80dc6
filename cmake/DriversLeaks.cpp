// Suppresses reports of leaks in graphics and sound drivers. Linked into all programs that check for leaks.

extern "C" const char* __lsan_default_suppressions() {
    return "leak:libgallium\n"
           "leak:libEGL_mesa\n"
           "leak:libasound\n";
}
