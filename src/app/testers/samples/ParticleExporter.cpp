/*
 * Records an effect as numbered PNG files with transparency. Record is a coroutine: it prepares
 * the folder, the camera and a fixed capture rate, then takes one picture at the end of each frame
 * and finally destroys its own object. Capture works out the transparency by taking the scene
 * twice. Record never resets the capture rate; OnDisable does that.
 */
#include "app/testers/samples/ParticleExporter.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SceneView.h"
#include "engine/run/Runner.h"

#include <algorithm>
#include <filesystem>

static const auto particleExporterDescription = Describe<ParticleExporter>("ParticleExporter")
                                                    .Field("Folder", &ParticleExporter::folder)
                                                    .Field("FrameRate", &ParticleExporter::frameRate)
                                                    .Field("FrameCount", &ParticleExporter::frameCount)
                                                    .Field("CameraPosition", &ParticleExporter::cameraPosition)
                                                    .Field("CameraRotation", &ParticleExporter::cameraRotation);

// What shines through shows as the difference between a black ground and a white one.
Picture ParticleExporter::Capture()
{
	Color& ground = Camera::Main()->background;
	const Color own = ground;
	const auto takeOn = [&ground](Color colour) {
		ground = colour;
		return SceneView::Take();
	};
	// Both pictures must show the same moment, so nothing is awaited between them: a particle that
	// moved would be mistaken for transparency.
	Picture onBlack = takeOn({0, 0, 0, 1});
	const Picture onWhite = takeOn({1, 1, 1, 1});
	ground = own;
	for (int y = 0; y < onBlack.Height(); y++)
		for (int x = 0; x < onBlack.Width(); x++) {
			const Color colour = onBlack.At(x, y);
			// Over black a pixel shows c * a, over white c * a + 1 - a, so black - white + 1 gives
			// a. Half transparent red reads 0.5 and 1.0: 0.5 - 1.0 + 1 = 0.5. One channel is
			// enough because both grounds are grey. The colour kept is the one over black, already
			// multiplied by its alpha.
			onBlack.Set(x, y, colour.WithAlpha(std::clamp(colour.r - onWhite.At(x, y).r + 1, 0.0f, 1.0f)));
		}
	return onBlack;
}

Routine ParticleExporter::Record()
{
	const auto realFolder = std::filesystem::path(folder) / object->Name();
	std::filesystem::create_directories(realFolder);
	Object& camera = *Camera::Main()->object;
	if (cameraPosition != Vec3())
		camera.position = cameraPosition;
	if (cameraRotation != 0)
		camera.rotation = cameraRotation;

	Runner::SetCaptureRate(frameRate);
	for (int frame = 1; frame <= frameCount; frame++) {
		co_await EndOfFrame();
		std::string number = std::to_string(frame);
		// Pads to four digits so that the files sort by name: 7 becomes "0007". The min keeps the
		// unsigned subtraction from wrapping round once a number has more than four digits.
		number.insert(0, 4 - std::min<std::size_t>(number.size(), 4), '0');
		const std::string file = realFolder / (number + ".png");
		Log::Info(file);
		if (!Capture().SavePng(file))
			Log::Error("The picture " + file + " cannot be written");
	}
	Log::Info("Finish");
	object->Destroy();
}

void ParticleExporter::OnDisable()
{
	Runner::SetCaptureRate(0);
}
