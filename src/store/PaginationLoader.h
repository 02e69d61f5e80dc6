#pragma once

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/kit/SingletonComponent.h"
#include "engine/data/JsonRecord.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"

#include <memory>
#include <string>
#include <utility>

/// Loads a list that the server returns in pages, until there are no more. The reducers collect the pages in
/// one slice. `Data` is the type of both the slice and a page, and derives from PagedResponse.
///
///     class GearsLoader : public PaginationLoader<GearsLoader, GearsData> {
///         std::string GetSliceName() const override { return GearReducer::Name(); }
///         ActionPtr FluxAction(int offset, int limit) override {
///             return StoreActions::Gear_GetList(offset, limit);
///         }
///     };
///     GearsLoader::Instance()->Fetch({this, &GearView::OnLoaded});
template <class T, class Data>
class PaginationLoader : public SingletonComponent<T> {
public:
    using DataPtr = std::shared_ptr<const Data>;
    using Listener = Callback<const DataPtr&>;

    /// Calls `onPage` with each page, and at the end `onComplete` with the whole slice. After an error, the
    /// slice has the pages that were loaded. If a fetch is already running, both are called at once with what
    /// has been loaded so far.
    void Fetch(Listener onComplete = {}, Listener onPage = {});
    /// For background loading: errors aren't shown unless Fetch is called meanwhile.
    void FetchQuietly();
    bool IsFetching() const { return isFetching; }
    /// Loads the list again. Lets a running fetch finish first, since its pages may be outdated. Returns
    /// false if loading failed and a retry may help. Doesn't show errors; the caller has to.
    Task<bool> Refetch();

protected:
    virtual std::string GetSliceName() const = 0;
    /// Creates the request for a page.
    virtual ActionPtr FluxAction(int offset, int limit) = 0;
    /// Page size of the first request; the server sets it for the others.
    virtual int GetLimit() const { return 100; }
    /// Called before each further page. Returns whether the pages so far are outdated, so that loading has
    /// to start again.
    virtual bool MustRestart() { return false; }

    // Overrides have to call the base class's versions. An override of Finish may do so later.
    virtual void OnPageLoaded(const DataPtr& page) { pageListeners(page); }
    virtual void Finish();

    virtual void OnFetchError(const ApiError& error) { Tell(ErrorText(error)); }
    void Tell(const std::string& trouble) const {
        if (!isQuiet) SignalHub::Emit(NoticeSignal{trouble});
    }

    DataPtr GetData() const {
        return std::dynamic_pointer_cast<const Data>(GameServerAPI::Store()->GetState(GetSliceName()));
    }

private:
    void StartFetch();
    void RequestPage(int newOffset, int limit);
    void OnAnswer(const ActionPtr& action);
    /// Null if the answer isn't a valid page. That includes a page that promises more pages but doesn't
    /// advance, since loading would never end.
    DataPtr ReadPage(const StoreAction& action) const;

    bool isFetching = false;
    bool isQuiet = false;
    bool mayRetry = false; ///< loading has failed, but not because the server has refused
    /// Offset of the page that was requested last
    int offset = 0;
    Event<const DataPtr&> completeListeners;
    Event<const DataPtr&> pageListeners;
};

template <class T, class Data>
void PaginationLoader<T, Data>::Fetch(Listener onComplete, Listener onPage) {
    isQuiet = false;
    if (isFetching) { // doesn't wait for the running fetch, but returns what it has loaded so far
        const DataPtr loaded = GetData();
        onPage(loaded);
        onComplete(loaded);
        return;
    }
    completeListeners.Add(std::move(onComplete));
    pageListeners.Add(std::move(onPage));
    StartFetch();
}

template <class T, class Data>
void PaginationLoader<T, Data>::FetchQuietly() {
    if (isFetching) return;
    isQuiet = true;
    StartFetch();
}

template <class T, class Data>
void PaginationLoader<T, Data>::StartFetch() {
    isFetching = true;
    mayRetry = false;
    RequestPage(0, GetLimit());
}

template <class T, class Data>
Task<bool> PaginationLoader<T, Data>::Refetch() {
    while (isFetching) co_await NextFrame();
    FetchQuietly();
    while (isFetching) co_await NextFrame();
    co_return !mayRetry;
}

template <class T, class Data>
void PaginationLoader<T, Data>::RequestPage(int newOffset, int limit) {
    offset = newOffset;
    GameServerAPI::Dispatch(FluxAction(offset, limit), {this, &PaginationLoader::OnAnswer});
}

template <class T, class Data>
void PaginationLoader<T, Data>::OnAnswer(const ActionPtr& action) {
    // Another player has signed in. Starts again, so that the list doesn't mix both players' entries.
    if (action->isOfEarlierPlayer) return RequestPage(0, GetLimit());
    const DataPtr page = action->error ? nullptr : ReadPage(*action);
    if (page) {
        OnPageLoaded(page);
        const auto cursor = page->GetPagination();
        if (cursor->hasNext) {
            const bool areOutdated = MustRestart(); // the pages so far
            if (areOutdated) return RequestPage(0, GetLimit());
            return RequestPage(cursor->offset + cursor->limit, cursor->limit);
        }
    } else {
        mayRetry = !action->error || IsRetryable(*action->error);
        const ApiError unreadable =
            ApiError::Create(ApiErrorKind::RequestNotValidFormat, "Fail to parse data!");
        OnFetchError(action->error.value_or(unreadable));
    }
    isFetching = false;
    Finish();
}

template <class T, class Data>
auto PaginationLoader<T, Data>::ReadPage(const StoreAction& action) const -> DataPtr {
    const auto page = std::make_shared<Data>();
    if (!JsonRecord::Fill(*page, action.answer)) return nullptr;
    const auto cursor = page->GetPagination();
    if (!cursor) return nullptr;
    const std::int64_t nextOffset = std::int64_t(cursor->offset) + cursor->limit;
    // Without this check, a server whose pages don't advance would be asked forever.
    const bool advances = cursor->limit > 0 && nextOffset > offset && std::in_range<int>(nextOffset);
    const bool isUsable = !cursor->hasNext || advances;
    return isUsable ? page : nullptr;
}

template <class T, class Data>
void PaginationLoader<T, Data>::Finish() {
    pageListeners.Clear();
    // The listeners are removed first, because they may start another fetch.
    const auto listeners = std::exchange(completeListeners, {});
    listeners(GetData());
}
