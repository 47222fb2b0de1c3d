// What the leak checker finds in every test that opens a window, though it is not ours: the desktop's message bus keeps
// its connection for good.
extern "C" const char* __lsan_default_suppressions()
{
	return "leak:libdbus";
}
