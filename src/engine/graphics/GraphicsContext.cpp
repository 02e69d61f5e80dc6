#include "engine/graphics/GraphicsContext.h"

namespace GraphicsContext {

namespace {

int count = 0;
int current = 0;

} // namespace

int Current() {
    return current;
}
void Begin() {
    current = ++count;
}
void End() {
    current = 0;
}

} // namespace GraphicsContext
