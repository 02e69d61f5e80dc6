#pragma once

#include "app/kit/Payload.h"
#include "ui/framework/BaseUIView.h"

/// A view that is opened with a record:
///
///     class ProfileDialog : public ViewOf<ProfileViewData> {
///         void OnBeforeShow(const ProfileViewData& data) override { … }
///     };
///     UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{userId}});
///
/// Opened without one it gets an empty record. Any other type is an error in the log. A view that has more in
/// common with others names their base: ViewOf<NumberCaptchaData, CaptchaToast>.
template <class Data, class Base = BaseUIView>
class ViewOf : public Base {
protected:
    virtual void OnBeforeShow(const Data& data) = 0;

private:
    void OnBeforeShow(const Any& data) final {
        OnBeforeShow(ReadPayload<Data>(data, "The view " + this->GetViewProperty().Name));
    }
};
