#include "economy/shop/LotteryVexoReward.h"

#include "config/Services.h"
#include "content/RemoteFileLoader.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

#include <fmt/format.h>

REFLECT(LotteryVexoReward, Component) {
    FIELDS(idText, vexoImage, tagFrame, tagText, tagOrigin, tagJapan);
}

void LotteryVexoReward::Setup(int vexoId, const std::string& tag) {
    shownId = vexoId;
    idText->SetText(fmt::format("#{}", vexoId));
    vexoImage->SetSprite(UIHelper::Assets().generalIcons->Find("egg")); // until the picture has come
    LoadPicture(vexoId);
    tagFrame->SetActive(!tag.empty());
    tagText->SetText(tag);
    tagOrigin->SetActive(tag == "Origin");
    tagJapan->SetActive(tag == "Japan");
}

Task<> LotteryVexoReward::LoadPicture(int vexoId) {
    const auto loading = RemoteFileLoader::LoadSprite(
        fmt::format("{}/vexos/{}/vexo/vexo-full-transparent.png", Services::Get("vexoImagePrefix"), vexoId));
    const auto picture = co_await loading;
    if (picture.content && vexoId == shownId) vexoImage->SetSprite(picture.content);
}
