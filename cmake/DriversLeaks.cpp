// Built into every program that looks for leaks: drivers lose a little memory of their own.

extern "C" const char* __lsan_default_suppressions() {
    return "leak:libgallium\n"
           "leak:libEGL_mesa\n"
           "leak:libasound\n";
}
