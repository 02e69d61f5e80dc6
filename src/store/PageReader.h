#pragma once

#include "store/StoreAction.h"

#include <functional>

/// Reads a list from a server, one page at a time:
///
///     PageReader guilds{[this](int offset, int limit) { return Guild_Search(keyword, offset, limit); }, 20};
///     guilds.onAnswer = {this, &GuildSearchView::ShowPage};
///     guilds.Read();
///
/// Keep showing the old page until the new one has arrived. Only the latest request calls back, and only if
/// no other player has signed in since.
class PageReader : public Object {
public:
    using RequestFactory = std::function<ActionPtr(int offset, int limit)>;

    PageReader(RequestFactory createRequest, int pageSize);

    /// Requests a page; the first one is 0. Replaces a pending request.
    void Read(int page = 0);
    /// Requests the next page (1) or the previous one (-1), if it exists and no request is pending.
    void Turn(int step);
    /// Requests the current page again.
    void Refresh() { Read(page); }
    /// Cancels a pending request and returns to the first page.
    void Forget();

    /// Gets the action with the new page. If it has an error, the current page doesn't change.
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
    /// Number of the latest request; answers to older ones are ignored
    int latestRequest = 0;
};
