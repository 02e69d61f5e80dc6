/*
 * Shows the portrait for a chimera type and keeps the number, so that a tap can open the details
 * with it.
 */
#include "modes/adventure/PvEChimeraInfoCellView.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "models/creatures/ChimeraData.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"

REFLECT(PvEChimeraInfoCellView, Component) {
    FIELDS(imgAvatar);
    METHODS(OnClickMe);
}

void PvEChimeraInfoCellView::SetData(int type) {
    chimeraType = type;
    GetObject()->SetActive(true);
    // Type 515 gives 2 and 3. PvEChimeraDetailView splits the number in the same way, so both must
    // change together.
    const std::string id = ChimeraData::GetChimeraId(type / 256, type % 256);
    imgAvatar->SetSprite(UIHelper::Assets().GetChimeraAvatarSprite("home-chimera-avatar-" + id));
}

void PvEChimeraInfoCellView::Reset() {
    GetObject()->SetActive(false);
}

void PvEChimeraInfoCellView::OnClickMe() {
    UIManager::Instance()->Show(ViewNames::PvEChimeraDetail, {.initData = chimeraType});
}
