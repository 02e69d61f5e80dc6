/*
 * Fills a prize card in two steps: number, tag and a placeholder appear at once, and the picture
 * follows when its download ends. Without a picture, the card requests the creature's genes and
 * shows the figure instead. Both late answers are compared with shownId, so a card that was set up
 * again for another Vexo isn't overwritten by the earlier one's answer.
 */
#include "economy/shop/LotteryVexoReward.h"

#include "app/kit/Locator.h"
#include "config/Services.h"
#include "content/RemoteFileLoader.h"
#include "content/creatures/GenesFetcher.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

#include <fmt/format.h>

REFLECT(LotteryVexoReward, Component) {
    FIELDS(idText, vexoImage, figure, tagFrame, tagText, tagOrigin, tagJapan);
}

void LotteryVexoReward::Setup(int vexoId, const std::string& tag) {
    // Set this before the requests start, because answers for any other number are dropped.
    shownId = vexoId;
    idText->SetText(fmt::format("#{}", vexoId));
    vexoImage->GetObject()->SetActive(true);
    vexoImage->SetSprite(UIHelper::Assets().generalIcons->Find("egg")); // until the picture is loaded
    // A card that is set up again may still show the figure of its former Vexo.
    figure->GetObject()->SetActive(false);
    LoadPicture(vexoId);
    tagFrame->SetActive(!tag.empty());
    // The key is built from the lower-case tag, so "Origin" is looked up as
    // "locid.collection.origin".
    tagText->SetText(LocText::Get("locid.collection." + Letters::Lower(tag), tag));
    tagOrigin->SetActive(tag == "Origin");
    tagJapan->SetActive(tag == "Japan");
}

Task<> LotteryVexoReward::LoadPicture(int vexoId) {
    const auto loading = RemoteFileLoader::LoadSprite(
        fmt::format("{}/vexos/{}/vexo/vexo-full-transparent.png", Services::Get("vexoImagePrefix"), vexoId));
    const auto picture = co_await loading;
    if (vexoId != shownId) co_return;
    if (picture.content) {
        vexoImage->SetSprite(picture.content);
    } else {
        ShowFigure(vexoId);
    }
}

void LotteryVexoReward::ShowFigure(int vexoId) {
    const auto show = [this, vexoId](const WideInt& genes) {
        // Zero genes leave the egg in place, since there is nothing to draw.
        if (genes.IsZero() || vexoId != shownId) return;
        vexoImage->GetObject()->SetActive(false);
        figure->GetObject()->SetActive(true);
        constexpr bool isPlaying = false;
        figure->SetData(std::to_string(vexoId), isPlaying);
    };
    Locator<GenesFetcher>::Instance()->RequestGenes(vexoId, {this, show});
}
