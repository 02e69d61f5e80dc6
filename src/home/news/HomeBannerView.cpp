/*
 * Each time the component is enabled, it hides the banner and, if the configuration names a
 * picture, has DataHub load it from below the configuration's root URL. ShowPicture then reveals
 * the banner, or leaves it hidden if the picture is null. A tap reads the configuration afresh.
 */
#include "home/news/HomeBannerView.h"

#include "config/ViewNames.h"
#include "content/DataHub.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"
#include "localization/LocText.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigState.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/LinkOpener.h"

REFLECT(HomeBannerView, Component) {
    FIELDS(root, image, customText);
    METHODS(OnClick);
}

void HomeBannerView::OnEnabled() {
    const BannerConfig& banner = RemoteConfigRoot::Current().banner;
    root->SetActive(false);
    if (banner.image.empty()) return;
    const std::string& folder = GameServerAPI::Store()->GetRemoteConfigState()->RemoteConfigRootUrl();
    DataHub::LoadData<Texture>(folder + "/" + banner.image, true, {this, &HomeBannerView::ShowPicture});
}

void HomeBannerView::ShowPicture(const std::shared_ptr<Texture>& picture) {
    root->SetActive(picture != nullptr);
    image->SetTexture(picture);
    // The text is set here, with the picture, so a banner without a picture gets no text either.
    customText->SetText(LocText::Get(RemoteConfigRoot::Current().banner.text));
}

void HomeBannerView::OnClick() {
    const BannerConfig& banner = RemoteConfigRoot::Current().banner;
    // The link is used if there are no own pages to show.
    if (!banner.wiki || banner.wiki->mainTabs.empty()) return LinkOpener::GotoPath(banner.url);
    UIManager::Instance()->Show(ViewNames::HomNewsView, {.initData = *banner.wiki});
}
