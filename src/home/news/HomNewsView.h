#pragma once

#include "engine/core/Task.h"
#include "store/config/WikiConfig.h"
#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class ListNotice;
class LoadingCircle;
class RawImage;
class WikiTabButton;

/// Shows news and guides as full-page pictures, sorted into main tabs, sub-tabs and pages. They come from the
/// remote configuration, unless the caller passes other pages.
class HomNewsView : public ViewOf<WikiConfig> {
public:
    /// Called when the player taps the picture. Opens the page's link.
    void OnTap();

protected:
    void OnBeforeShow(const WikiConfig& given) override;
    void OnHided() override;
    void OnRefresh() override;

private:
    friend Reflection;
    using Buttons = std::vector<Ref<WikiTabButton>>;

    // After a change of tabs, the index of the sub-tab and of the page stay the same if possible.
    void OnChangeMainTab(int index);
    void OnChangeSubTab(int index);
    void OnChangePage(int index);
    /// Shows a row of buttons with these names, or hides it if there are fewer than two. `choose` gets the
    /// index of the button that the player taps.
    void ShowButtons(Buttons& buttons, const std::vector<std::string>& names, int chosen,
                     void (HomNewsView::*choose)(int));
    const WikiConfig::SubTab& GetSubTab() const;
    const WikiConfig::FullImage& GetPage() const;
    Task<> LoadPicture(std::string path);

    Ref<RawImage> fullPage;
    Ref<LoadingCircle> waiting;
    Ref<ListNotice> notice;
    Buttons mainTabButtons;
    Buttons subTabButtons;
    Buttons pageButtons;

    int currentMainTab = 0;
    int currentSubTab = 0;
    int currentSubPage = 0;
    WikiConfig pageData;
};
