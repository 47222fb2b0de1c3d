#pragma once

// Records what the camera sees as a row of PNG files with a clear ground, for an artist to look at an effect frame by
// frame. It starts as soon as it is shown, so it lies switched off in the scene until a developer wants it.

#include "engine/core/Component.h"

#include <string>

class Picture;

class ParticleExporter : public Component
{
public:
	std::string folder = "PNG_Animations"; // the files go into a folder in it, named like the object
	int frameRate = 25;
	int frameCount = 30;
	// Zero leaves the camera as it is.
	Vec3 cameraPosition;
	float cameraRotation = 0;

	void Start() override { Run(Record()); }
	void OnDisable() override;

private:
	Routine Record();
	static Picture Capture();
};
