#include "battle/hud/CardBattlePvEProcess.h"

#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"

REFLECT(CardBattlePvEProcess, Component) {
    FIELDS(lineFillImage, sampleProcessPoint);
}

namespace {

/// In the order of the point's children.
enum class PointLayer { ToCome, Won, Current, Boss };

} // namespace

void CardBattlePvEProcess::SetInfo(int current, int total, bool hasBoss) {
    GetObject()->SetActive(total > 1);
    if (total <= 1) return;
    const int last = total - 1;
    const float width = GetRectTransform()->GetSize().x;
    CommonUtil::ShowCachedViews<SceneObject>(
        sampleProcessPoint, total, entries, [&](SceneObject& point, int, int index) {
            const PointLayer layer = index < current            ? PointLayer::Won
                                     : index == current         ? PointLayer::Current
                                     : index == last && hasBoss ? PointLayer::Boss
                                                                : PointLayer::ToCome;
            int number = 0;
            for (SceneObject* look : point.GetChildren())
                look->SetActive(number++ == static_cast<int>(layer));
            point.GetRectTransform()->SetAnchoredPosition(
                {width * static_cast<float>(index) / static_cast<float>(last), 0});
        });
    lineFillImage->SetFillAmount(static_cast<float>(current) / static_cast<float>(last));
}
