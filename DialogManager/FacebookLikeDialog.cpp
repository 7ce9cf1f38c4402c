/*
 * Fills in the texts that the configuration has left open before the wrapped connector's Create
 * runs, so that it can find them.
 */
#include "DialogManager/FacebookLikeDialog.h"

using namespace kzinternal;

bool FacebookLikeDialog::Create()
{
    SetText("facebook.title", "T_FACEBOOK_LIKE_HEADER");
    SetText("facebook.message", "T_FACEBOOK_LIKE_TEXT");
    SetText("facebook.like.button", "T_FACEBOOK_LIKE_YES");
    SetText("facebook.back.button", "T_FACEBOOK_LIKE_LATER");
    return DialogDecorator::Create();
}
