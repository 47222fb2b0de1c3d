#pragma once

// The words for partly shown pictures in templates.

#include "engine/core/Describe.h"
#include "engine/draw/Painter.h"

template <>
struct EnumNames<Paint::Fill>
{
	static const std::map<std::string, Paint::Fill>& Names()
	{
		static const std::map<std::string, Paint::Fill> names = {{"whole", Paint::Fill::Whole},
		    {"horizontal", Paint::Fill::Horizontal}, {"vertical", Paint::Fill::Vertical}};
		return names;
	}
};
