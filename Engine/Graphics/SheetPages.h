// SheetPages.h
// The pages of the sprite sheets on the graphics card: layers of a few textures, with their smaller
// sizes. Each picture has a cell of its own in all of them, so that none shines into its neighbour.
#pragma once

class Image;

class SheetPages
{
public:
    static constexpr int kSize = 1024;          // design pixels, both ways
    static constexpr int kCell = 8;             // cells begin at multiples of this

    // Pixels on the card for a design pixel: more than one, as much is drawn larger than it was designed.
    static float Scale();
    static void Put(int page, int x, int y, Image picture);     // design pixels; ends at the next cell
    static unsigned Name(int page);             // of the texture that the page is a layer of
    static int Layer(int page);
    static void Forget();                       // the context is gone
};
