// PopupClass.h
// Signs a dialog's class in with the queue. In its source file:
//
//     static const PopupClass<PopupOK> dialog(&PopupOK::Create);
#pragma once

#include "Scripts/Menu/Popups/PopupAttributes.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

template <class T> class PopupClass
{
public:
    template <class Parameters> explicit PopupClass(Popup* (*create)(const Parameters&))
    {
        PopupQueue::DialogClass* dialogClass = PopupQueue::ClassOf<T>();
        dialogClass->Create = [create](const PopupQueue::PopupParameters& parameters) { return create(dynamic_cast<const Parameters&>(parameters)); };
        dialogClass->Name = [] { return ClassInfo::Of<T>().shortName(); };
        dialogClass->supportsResourceBar = std::is_base_of_v<PopupSupportsResourceBarAttribute, T>;
    }
};
