/*
 * Shows pictures that are sorted into main tabs, sub-tabs and pages. Choosing a main tab also
 * chooses a sub-tab, which chooses a page, which loads its picture, so each level is stored before
 * the next one reads it. The three indices stay between these calls and are clamped when the level
 * above changes. Pictures load asynchronously, and an answer counts only if its page is still
 * open.
 */
#include "home/news/HomNewsView.h"

#include "app/HomeEvents.h"
#include "content/DataHub.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/ScrollView.h"
#include "home/news/NewsReadState.h"
#include "home/news/WikiTabButton.h"
#include "localization/LocText.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/UIHelper.h"
#include "ui/loading/ListNotice.h"
#include "ui/widgets/motion/LoadingCircle.h"
#include "ui/widgets/texts/LinkOpener.h"

REFLECT(HomNewsView, BaseUIView) {
    FIELDS(fullPage, waiting, notice, mainTabButtons, subTabButtons, pageButtons);
    METHODS(OnTap);
}

/// Returns an empty item if the index is out of range, since the configuration may lack tabs or pages.
template <class T>
static const T& ItemAt(const std::vector<T>& items, int index) {
    // Static, because the function returns a reference that must stay valid after the call.
    static const T nothing;
    return index < std::ssize(items) ? items[static_cast<std::size_t>(index)] : nothing;
}
template <class T>
static int ClampIndex(int index, const std::vector<T>& items) {
    // With three items, index 4 becomes 2. Without items, the upper bound is raised from -1 to 0,
    // since std::clamp needs bounds in order; ItemAt then returns the empty item.
    return std::clamp(index, 0, std::max(static_cast<int>(items.size()) - 1, 0));
}

const WikiConfig::SubTab& HomNewsView::GetSubTab() const {
    return ItemAt(ItemAt(pageData.mainTabs, currentMainTab).subTabs, currentSubTab);
}
const WikiConfig::FullImage& HomNewsView::GetPage() const {
    return ItemAt(GetSubTab().fullImages, currentSubPage);
}

void HomNewsView::OnBeforeShow(const WikiConfig& given) {
    pageData = given.mainTabs.empty() ? RemoteConfigRoot::Current().wiki : given;
    // Neither the caller nor the configuration has a tab, so there's nothing to show.
    if (pageData.mainTabs.empty()) return Hide();
    OnChangeMainTab(ClampIndex(currentMainTab, pageData.mainTabs));
}

void HomNewsView::OnHided() {
    HomeEvents::Emit(HomeEventId::OnNewsViewClosed);
}

void HomNewsView::OnRefresh() {
    OnChangePage(currentSubPage);
}

void HomNewsView::ShowButtons(Buttons& buttons, const std::vector<std::string>& names, int chosen,
                              void (HomNewsView::*choose)(int)) {
    const bool isChoice = names.size() > 1;
    // The row is found through its first button, so the list must never be empty. A row that isn't
    // needed is hidden without being resized and so keeps its buttons.
    auto* window = buttons.front()->GetComponentInParents<ScrollView>();
    window->GetObject()->SetActive(isChoice);
    if (!isChoice) return;
    UIHelper::ResizeListEntries(buttons, static_cast<int>(names.size()));
    for (int i = 0; i < std::ssize(names); ++i) {
        const auto index = static_cast<std::size_t>(i);
        // Captures the index by value, since the button calls this long after the loop has ended.
        const auto onClick = [this, choose, i] { (this->*choose)(i); };
        buttons[index]->Show(names[index], i == chosen, {this, onClick});
    }
    window->Reveal(*buttons[static_cast<std::size_t>(chosen)]->GetRectTransform());
}

template <class T>
static std::vector<std::string> NamesOf(const std::vector<T>& tabs) {
    std::vector<std::string> names;
    for (const T& tab : tabs) names.push_back(tab.name);
    return names;
}

void HomNewsView::OnChangeMainTab(int index) {
    currentMainTab = index;
    ShowButtons(mainTabButtons, NamesOf(pageData.mainTabs), index, &HomNewsView::OnChangeMainTab);
    // If sub-tab 3 was open and the new main tab has two, the last one, at index 1, is opened.
    OnChangeSubTab(ClampIndex(currentSubTab, ItemAt(pageData.mainTabs, index).subTabs));
}

void HomNewsView::OnChangeSubTab(int index) {
    currentSubTab = index;
    ShowButtons(subTabButtons, NamesOf(ItemAt(pageData.mainTabs, currentMainTab).subTabs), index,
                &HomNewsView::OnChangeSubTab);
    OnChangePage(ClampIndex(currentSubPage, GetSubTab().fullImages));
}

void HomNewsView::OnChangePage(int index) {
    currentSubPage = index;
    // Pages have no names, so the row gets an empty text for each page and just their number
    // matters.
    ShowButtons(pageButtons, std::vector<std::string>(GetSubTab().fullImages.size()), index,
                &HomNewsView::OnChangePage);
    // Hidden until the new picture has arrived, or the old one would stay visible under the new
    // page's buttons and link.
    fullPage->SetEnabled(false);
    Inside<Button>(*fullPage).SetInteractable(!GetPage().deeplink.empty());
    notice->GetObject()->SetActive(false);
    const std::string& path = GetPage().imagePath;
    waiting->GetObject()->SetActive(!path.empty());
    if (path.empty()) return;
    if (ItemAt(pageData.mainTabs, currentMainTab).id == NewsReadState::tabId)
        NewsReadState::MarkAsRead(GetSubTab());
    LoadPicture(path);
}

// Takes the path by value, because the coroutine goes on after OnChangePage has returned, when
// pageData may already hold other pages.
Task<> HomNewsView::LoadPicture(std::string path) {
    std::shared_ptr<Texture> picture;
    try {
        constexpr bool isCache = true;
        const auto loading = DataHub::LoadDataAsync<Texture>(path, isCache);
        picture = co_await loading;
    } catch (const std::exception& error) {
        // The error isn't passed on: the picture stays null, and the code below shows the notice
        // in its place.
        Log::Warning("Can't load a page of the news: {}", error.what());
    }
    if (path != GetPage().imagePath) co_return; // the player has opened another page
    waiting->GetObject()->SetActive(false);
    fullPage->SetTexture(picture);
    fullPage->SetEnabled(picture != nullptr);
    // The notice gets OnRefresh as its action, which opens the same page again and so repeats the
    // loading.
    if (!picture)
        notice->Show(LocText::Get("locid.news.failed", "This picture couldn't be loaded."),
                     {this, &HomNewsView::OnRefresh});
}

void HomNewsView::OnTap() {
    LinkOpener::GotoPath(GetPage().deeplink);
}
