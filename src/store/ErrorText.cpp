#include "store/ErrorText.h"

#include "app/text/RichText.h"
#include "localization/LocText.h"
#include "store/ApiError.h"

std::string ErrorText(const ApiError& error) {
    if (error.IsRefusal()) return RichText::StripTags(error.errorMessage);
    return LocText::Get(error.IsSilence() ? "locid.trouble.noanswer" : "locid.trouble.badanswer");
}
