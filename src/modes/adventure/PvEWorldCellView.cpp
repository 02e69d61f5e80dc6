#include "modes/adventure/PvEWorldCellView.h"

#include "content/sprites/SpriteTagMap.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "models/battle/MorvaleCampaignData.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/motion/CommonUIEffect.h"

#include <algorithm>

REFLECT(PvEWorldCellView, Component) {
    FIELDS(effect, imgCover);
}

/// Returns the number of the world's picture, such as "1" for "morvale_1"; "0" if the world is unknown.
static std::string FindNumber(const CampaignWorldData* world) {
    const std::string code = world ? world->code : "";
    const std::size_t mark = code.find('_');
    return mark == std::string::npos ? "0" : code.substr(mark + 1);
}

/// Lets the animation start where the picture is now, for instance because the player has dragged it there.
static void StartFromCurrentPosition(std::vector<TransitionData>& transitions, const Component& cell) {
    const auto move = std::ranges::find(transitions, UITransitionType::Move, &TransitionData::transitionType);
    if (move != transitions.end()) move->beginVector2 = cell.GetRectTransform()->GetAnchoredPosition();
}

void PvEWorldCellView::Show(const CampaignWorldData* world) {
    const auto& pictures = *UIHelper::Assets().pveWorldAssets;
    const auto picture = pictures.Find(FindNumber(world));
    imgCover->SetSprite(picture ? picture : pictures.Find("0"));
    StartFromCurrentPosition(effect->fadeInTransitions, *this);
    effect->TransitionIn();
}

void PvEWorldCellView::Hide() {
    StartFromCurrentPosition(effect->fadeOutTransitions, *this);
    effect->TransitionOut();
}
