using Engine;
using Engine.Desktop;

namespace QinglanValley;

/// <summary>The packed content beside the program.</summary>
public static class GameContent
{
    /// <summary>Opens all of it, with the font and the figures that serve whoever names none.</summary>
    public static void Open(World world)
    {
        if (!Directory.Exists(Assets.Folder))
            throw new DesktopException($"The game's content is missing; it belongs in {Assets.Folder}");
        world.Assets.OpenFolder(Assets.Folder);
        if (world.Assets.Get<Font>("Assets/BuildSource/Fonts/text.ttf") is { } font)
            Font.Default = font;
        FigureBook.Default = world.Assets.Get<FigureBook>("Assets/BuildSource/Figures/figures.asset");
    }
}
