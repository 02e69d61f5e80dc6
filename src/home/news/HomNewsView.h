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

/// News and guides: pictures in tabs, of which each may have further ones and several pages. It shows those
/// of the remote configuration, or what it is opened with.
class HomNewsView : public ViewOf<WikiConfig> {
public:
    /// For the picture: follows its link.
    void OnTap();

protected:
    void OnBeforeShow(const WikiConfig& given) override;
    void OnHided() override;
    void OnRefresh() override;

private:
    friend Reflection;
    using Buttons = std::vector<Ref<WikiTabButton>>;

    // The indices of what is chosen stay within what there is.
    void OnChangeMainTab(int index);
    void OnChangeSubTab(int index);
    void OnChangePage(int index);
    /// Hidden while there is nothing to choose.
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
