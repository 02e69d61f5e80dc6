/*
 * Spreads one point per scene evenly along the line, picks each point's look by comparing its
 * scene with the current one, and fills the line up to the current scene.
 */
#include "battle/hud/CardBattlePvEProcess.h"

#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"

REFLECT(CardBattlePvEProcess, Component) {
    FIELDS(lineFillImage, sampleProcessPoint);
}

namespace {

/// What a point looks like. The values are the indices of the point's children.
enum class PointLook { ToCome, Won, Current, Boss };

void ShowLook(const SceneObject& point, PointLook shown) {
    int look = 0;
    for (SceneObject* child : point.GetChildren()) {
        child->SetActive(look == static_cast<int>(shown));
        ++look;
    }
}

} // namespace

void CardBattlePvEProcess::SetInfo(int current, int total, bool hasBoss) {
    GetObject()->SetActive(total > 1);
    // Also keeps `last` at 1 or more, which matters because it's a divisor below.
    if (total <= 1) return;
    const int last = total - 1;
    const float width = GetRectTransform()->GetSize().x;
    const auto findLook = [&](int scene) {
        if (scene < current) return PointLook::Won;
        // Comes before the boss check, so the boss's scene looks like any current scene once it's
        // reached.
        if (scene == current) return PointLook::Current;
        return scene == last && hasBoss ? PointLook::Boss : PointLook::ToCome;
    };
    const auto showPoint = [&](SceneObject& point, int, int scene) {
        ShowLook(point, findLook(scene));
        // With 5 scenes and a width of 400, scene 1 is at 100 and scene 4 at 400.
        const float x = width * static_cast<float>(scene) / static_cast<float>(last);
        point.GetRectTransform()->SetAnchoredPosition({x, 0});
    };
    CommonUtil::ShowCachedViews<SceneObject>(sampleProcessPoint, total, entries, showPoint);
    lineFillImage->SetFillAmount(static_cast<float>(current) / static_cast<float>(last));
}
