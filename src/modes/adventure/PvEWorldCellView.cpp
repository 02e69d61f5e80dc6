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

/// "morvale_1" has picture 1.
static std::string FindNumber(const CampaignWorldData* world) {
    const std::string code = world ? world->code : "";
    const std::size_t mark = code.find('_');
    return mark == std::string::npos ? "0" : code.substr(mark + 1);
}

/// It moves on from where it is, for instance where a finger has left it.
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
