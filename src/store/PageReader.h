#pragma once

#include "store/StoreAction.h"

#include <functional>

/// Turns the pages of a list that stays on the server:
///
///     PageReader guilds{[this](int offset, int limit) { return Guild_Search(keyword, offset, limit); }, 20};
///     guilds.onAnswer = {this, &GuildSearchView::ShowPage};
///     guilds.Read();
///
/// Whoever shows a list keeps the old page until the new one is there. Of several questions only the latest
/// is answered, and none that an earlier player has asked.
class PageReader : public Object {
public:
    using RequestFactory = std::function<ActionPtr(int offset, int limit)>;

    PageReader(RequestFactory createRequest, int pageSize);

    /// Asks for a page; the first is 0. One that is on its way is given up.
    void Read(int page = 0);
    /// To the next page (1) or the one before (-1), if there is one and none is on its way.
    void Turn(int step);
    /// The page that is shown once more.
    void Refresh() { Read(page); }
    /// Gives up what is on its way and begins at the first page.
    void Forget();

    /// With the page, or with an error: then the one before still counts.
    Callback<const ActionPtr&> onAnswer;

    int GetPage() const { return page; }
    bool IsReading() const { return isReading; }
    bool HasPrevious() const { return page > 0; }
    bool HasNext() const { return hasNext; }

private:
    void OnAnswer(const ActionPtr& action, int newPage);

    RequestFactory createRequest;
    int pageSize;
    int page = 0;
    bool hasNext = false;
    bool isReading = false;
    /// Counts the questions.
    int latestRequest = 0;
};
