// PopupStatistics.h
// The records of the pasture, one below the other.
#pragma once

#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupScrolledPage.h"

// Builds a scrolled page of records in which CreateRow puts a label and a value into the list and
// returns the row's height, so rows can be stacked.
class PopupStatistics : public PopupScrolledPage
{
public:
    static Popup* Create(const PopupQueue::PopupStatisticsParameters& parameters);

protected:
    PopupInputhandler* AddPopupInputhandler() override;

private:
    static const ComponentClass<PopupStatistics> registered;

    // Takes the statistics without const, unlike ValueOf, so it may write to them.
    static void FindOldestLivingSheep(StatisticsManager& statistics);
    static std::string ValueOf(const StatisticsManager& statistics, const StatisticsManager::StatisticsToken& token);
    // Returns its height.
    static float CreateRow(SceneObject& list, float y, float width, const std::string& label, std::string value, Material* material);
};
