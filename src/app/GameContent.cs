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

    /// <summary>A window with the game's icon and sound, and what the player chose.</summary>
    public static GameWindow OpenWindow(World world)
    {
        var settings = Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.Create);
        world.Preferences = new(Path.Combine(settings, "QinglanValley", "preferences.json"));
        var window = new GameWindow(world, "青岚谷");
        if (PlatformImpl.Host is EngineHost host && window.Graphics is GlGraphics graphics)
            host.SetGraphics(graphics.Description);
        if (world.Assets.BuiltIn.Get<Texture>("Icon") is { } icon)
            window.SetIcon(icon);
        world.System<Sounds>().Output = new SdlAudio();
        return window;
    }
}
