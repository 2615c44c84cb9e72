using Engine.Desktop;
using MLib.Files;

namespace QinglanValley;

/// <summary>The packed content beside the program.</summary>
public static class GameContent
{
    /// <summary>Opens all of it, with the font and the figures that serve whoever names none.</summary>
    /// <param name="world">Where it is opened.</param>
    /// <param name="folder">Its bundles.</param>
    /// <param name="newer">Gives another file for a bundle of that name, or null.</param>
    /// <exception cref="DirectoryNotFoundException">There is none.</exception>
    public static void Open(World world, string folder, Func<string, string?>? newer = null)
    {
        OpenBundles(world, folder, newer);
        SetDefaults(world);
    }

    /// <summary>Opens it without reading anything. Whoever does so calls <see cref="SetDefaults"/> before the first frame.</summary>
    /// <inheritdoc cref="Open"/>
    public static void OpenBundles(World world, string folder, Func<string, string?>? newer = null)
    {
        if (!Directory.Exists(folder))
            throw new DirectoryNotFoundException($"The game's content is missing; it belongs in {folder}");
        foreach (var file in Directory.GetFiles(folder, "*.bundle").Order(StringComparer.Ordinal))
            world.Assets.OpenBundle(newer?.Invoke(Path.GetFileName(file)) ?? file);
    }

    /// <summary>Reads the font and the figures that serve whoever names none.</summary>
    public static void SetDefaults(World world)
    {
        if (world.Assets.Get<Font>("Assets/BuildSource/Fonts/text.ttf") is { } font)
            Font.Default = font;
        FigureBook.Default = world.Assets.Get<FigureBook>("Assets/BuildSource/Figures/figures.asset");
        // The title shows people.
        FigureBook.Default?.ReadAhead();
    }

    /// <summary>What the player chose.</summary>
    public static void OpenPreferences(World world)
    {
        var folder = Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify).Sub("QinglanValley");
        // Who can't have it plays without: the preferences say that they can't be saved.
        Mini.EatException(() => folder.CreatePrivateDir());
        world.Preferences = new(folder.Sub("preferences.json"));
    }

    /// <summary>A window with the game's icon and sound.</summary>
    /// <param name="getWorld">Asked for when the window is open.</param>
    public static GameWindow OpenWindow(Func<World> getWorld)
    {
        var window = new GameWindow(getWorld, "青岚谷");
        var world = getWorld();
        if (PlatformImpl.Host is EngineHost host && window.Graphics is GlGraphics graphics)
        {
            host.SetGraphics(graphics.Description);
            Log(graphics.Description);
        }
        if (world.Assets.BuiltIn.Get<Texture>("Icon") is { } icon)
            window.SetIcon(icon);
        world.System<Sounds>().Output = new SdlAudio(text => world.MainThread.Post(() => Log(text)));
        return window;

        // The first questions to a player whose picture or sound fails.
        static void Log(string text) => KXBootAppEx.OnReady(() => KXLogManager.GetLogger("SysInfo").Info(text));
    }
}
