/*
 * Shows a banner, remembers its id, and marks the selection with an optional tag object.
 */
#include "ui/people/BannerView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "ui/framework/TooltipSource.h"
#include "ui/people/BaseGuildView.h"

REFLECT(BannerView, Component) {
    FIELDS(image);
    OPTIONAL(selectedTag);
    METHODS(OnClick);
}

void BannerView::Setup(const std::string& banner) {
    id = banner;
    BaseGuildView::LoadBanner(image, banner);
    CommonExtensions::GetOrAddComponent<TooltipSource>(this)->type = "banner";
}

bool BannerView::IsSelected() const {
    // The tag's active state is the only record of the selection, so there is no second flag to
    // keep in step.
    return CommonExtensions::IsActive(selectedTag);
}

void BannerView::SetSelected(bool value) {
    CommonExtensions::SetActive(selectedTag, value);
}
