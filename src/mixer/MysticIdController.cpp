/*
 * Writes the class and ID into the skeleton's slots, and does so again only when the figure's
 * mirroring changes or Init supplies new values. OnFrame detects this and records the direction
 * that ShowId then reads.
 */
#include "mixer/MysticIdController.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/SkeletonFigure.h"

#include <fmt/format.h>

REFLECT(MysticIdController, Component) {}

void MysticIdController::Init(std::string newClass, std::string newId) {
    bodyClass = std::move(newClass);
    bodyId = std::move(newId);
    // An empty optional equals neither true nor false, so the next frame shows the new values even
    // if the mirroring is unchanged.
    isFlipped.reset();
}

void MysticIdController::OnFrame() {
    // A negative determinant means an odd number of mirrored axes, including those of parents.
    const bool isMirrored = GetTransform()->GetWorldMatrix().Determinant() < 0;
    if (bodyClass.empty() || bodyId.empty() || isFlipped == isMirrored) return;
    isFlipped = isMirrored;
    ShowId();
}

void MysticIdController::ShowId() {
    auto* figure = GetComponent<SkeletonFigure>();
    if (!figure) return;
    Skeleton& skeleton = figure->GetSkeleton();
    skeleton.SetAttachment("body-class", "body-class-" + bodyClass);
    const char* direction = *isFlipped ? "-flipx" : "";
    // A flipped creature uses the slots in reverse order, so that the ID still reads from left to right.
    constexpr std::size_t slots = 6; // body-id-a to body-id-f
    for (std::size_t i = 0; i < slots; ++i) {
        // The first character goes to slot f, or to slot a if flipped.
        const auto letter = static_cast<char>(*isFlipped ? 'a' + i : 'f' - i);
        const std::string slot = fmt::format("body-id-{}", letter);
        const bool isDigit = i < bodyId.size() && bodyId[i] >= '0' && bodyId[i] <= '9';
        const std::string digit =
            isDigit ? fmt::format("body-id-0{}-{}{}", bodyId[i], bodyClass, direction) : "";
        skeleton.SetAttachment(slot, digit);
    }
}
