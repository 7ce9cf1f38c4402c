// What the leak checker of the checked programs leaves out: memory that isn't ours to give back.

extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libgallium\n";                         // the graphics driver keeps some until the program's end
}
