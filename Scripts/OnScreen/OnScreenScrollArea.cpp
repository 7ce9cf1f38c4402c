/*
 * Encloses content in a DevGui scroll view; each Begin() needs its End().
 */
#include "Scripts/OnScreen/OnScreenScrollArea.h"

#include "Engine/Dev/DevGui.h"

void OnScreenScrollArea::Begin() { DevGui::BeginScroll(scrollPosition); }

void OnScreenScrollArea::End()
{
    DevGui::EndScroll();
    if (updateRect)
        rect = DevGui::LastRect();
}
