/*
 * Finds what the user named and puts it into the world. Show loads the scene behind first, then
 * tries the name as a demo, a template, a scene and a film, and stops at the first that fits.
 * Afterwards it adds a camera if one is lacking and plays the clip. ShowAgain clears the world,
 * opens the content anew and goes through Show again, so nothing may be kept from the old content.
 */
using Corvane.ResourceManager;
using Engine;
using K7.ServerAPI;
using QinglanValley;
using ZiruZudidu;

namespace Preview;

/// <summary>What was asked for on the command line: a demo, a template or a scene.</summary>
internal sealed class Exhibit(World world, string name, string? clip, string? scene)
{
    /// <summary>
    /// PlayerDemo is itself a subclass of Demo, but abstract, and so isn't offered as a choice.
    /// </summary>
    private static readonly IEnumerable<Type> demos = typeof(Demo).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Demo)) && !type.IsAbstract);

    /// <summary>A path is as good as a key.</summary>
    private readonly string key = name[Math.Max(0, name.IndexOf("Assets/", StringComparison.Ordinal))..];
    /// <summary>
    /// Kept so that Clear can take it from the renderer again; null as long as no demo was shown.
    /// </summary>
    private Demo? demo;

    public static string Demos => string.Join(", ", demos.Select(type => type.Name));

    /// <summary>
    /// Known from the type alone, before anything is shown, because the player has to be logged in
    /// before Build runs.
    /// </summary>
    public bool NeedsPlayer => Chosen?.IsSubclassOf(typeof(PlayerDemo)) == true;

    /// <summary>
    /// Compares the name as typed, with its case, to the bare class name: "Lobby" fits, "lobby"
    /// doesn't.
    /// </summary>
    private Type? Chosen => demos.FirstOrDefault(type => type.Name == name);

    /// <exception cref="FormatException">There is no such thing, or it can't be shown.</exception>
    public void Show()
    {
        // The scene behind goes first, so that what was asked for is built with it already there.
        if (scene is not null && !ShowScene(scene))
            throw new FormatException($"There is no scene {scene}");
        // The order matters when a name fits several kinds. ShowFilm is last and loads a stage of
        // its own.
        if (!(ShowDemo() || ShowTemplate() || ShowScene(key) || ShowFilm()))
            throw new FormatException($"There is no template, scene or demo {name}");
        // Overlay cameras don't count here. A lone window or widget would otherwise have no main
        // camera, so it gets one with a plain background.
        if (!world.Scenes.All<Camera>().Exists(camera => !camera.IsOverlay))
        {
            var camera = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
            camera.Background = Color.Parse("#F6EEDD");
            camera.Transform.Position = new(0, 1, -5);
        }
        if (clip is not null)
            Play(clip);
    }

    /// <summary>With the newest content.</summary>
    public void ShowAgain()
    {
        // Everything made from the old bundles goes before the content is opened again.
        Clear();
        GameContent.Open(world, Assets.Folder);
        try
        {
            // A name that no longer fits is only reported, so the window lives on and the next
            // save can put it right.
            Show();
        }
        catch (FormatException e)
        {
            Console.Error.WriteLine(e.Message);
        }
    }

    private void Clear()
    {
        if (demo is not null)
            world.System<Renderer>().Remove(demo);
        UIManager.Instance.CloseAllWindows();
        ResourceLoader.ShutDown("内容已更新", keepABM: false);
        // ToArray takes a copy, since closing a scene may change the list that is being walked;
        // the same goes for the bundles below.
        foreach (var scene in world.Scenes.Open.ToArray())
            world.Scenes.Close(scene);
        foreach (var bundle in world.Assets.Open.ToArray())
            bundle.Unload();
    }

    private bool ShowDemo()
    {
        if (Chosen is not { } type)
            return false;
        // A fresh demo each time, made by its constructor without parameters.
        demo = (Demo)Activator.CreateInstance(type)!;
        demo.Build(world);
        world.System<Renderer>().Add(demo);
        return true;
    }

    private bool ShowTemplate()
    {
        // A short name is looked up by its ending: "RedButton" finds the first key that ends in
        // "/RedButton.prefab". A full path finds nothing this way and is then used as the key
        // itself, cut to start at "Assets/".
        var named = world.Assets.Open.SelectMany(bundle => bundle.Keys).FirstOrDefault(asset => asset.EndsWith($"/{key}.prefab", StringComparison.Ordinal));
        if (world.Assets.Get<SceneObject>(named ?? key) is not { } template)
            return false;
        if (template.Get<UIWindow>() is { } window)
        {
            // The template only tells the type; the window itself is made by UIManager.
            Open(window.GetType());
            return true;
        }
        // A widget needs a canvas around it.
        template.Instantiate(template.IsRectangle && template.Get<Canvas>() is null ? Canvas.Create("canvas").Transform : null);
        return true;
    }

    /// <summary>As the game does, with its buttons and widgets at work.</summary>
    private static void Open(Type window)
    {
        var hasPlayer = GameHostApiCtrl.Current is not null;
        // The type is known only at run time, so the generic ShowWindow is found by reflection and
        // closed over it.
        var show = typeof(UIManager).GetMethods().First(method => method is { Name: nameof(UIManager.ShowWindow), IsGenericMethod: true });
        // What fails without a player says nothing more by its stack.
        EngineConsole.KeepStack(LineKind.Exception, hasPlayer);
        EngineConsole.KeepStack(LineKind.Error, hasPlayer);
        if (show.MakeGenericMethod(window).Invoke(UIManager.Instance, null) is null)
            throw new FormatException($"{window.Name} can't be opened{(hasPlayer ? "" : "; it may need --player")}");
        EngineConsole.KeepStack(LineKind.Exception, true);
        EngineConsole.KeepStack(LineKind.Error, true);
    }

    private bool ShowScene(string key)
    {
        var scenes = world.Assets.Open.SelectMany(bundle => bundle.Scenes);
        // Takes the whole path or the bare file name: "Title" and "Assets/Scenes/Title.scene" find
        // the same scene.
        if (scenes.FirstOrDefault(scene => scene == key || Path.GetFileNameWithoutExtension(scene) == key) is not { } found
            || world.Scenes.Load(found).Result is not { } shown)
            return false;
        // The host takes steps of a story from those who are there.
        Scripts.GameMap.MapScenes.Remember(shown).Forget();
        return true;
    }

    /// <summary>On its stage, with its sounds.</summary>
    private bool ShowFilm()
    {
        var named = world.Assets.Open.SelectMany(bundle => bundle.Keys).FirstOrDefault(asset => asset.EndsWith($"/{key}.asset", StringComparison.Ordinal));
        // The film is looked for before the stage is loaded, so a name that is no film leaves the
        // world as it was.
        if (world.Assets.Get<StoryGraph>(named ?? key) is not { } film || !ShowScene(StoryGraph.Stage))
            return false;
        new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
        world.Assets.Get<SceneObject>("Assets/BuildSource/Prefabs/Audio.prefab")?.Instantiate();
        // The film goes on over the coming frames; Show doesn't wait for its end.
        film.Run(StoryGraph.StoryNodeStartType.OnLoad, new()).Forget();
        return true;
    }

    private void Play(string clip)
    {
        var played = world.Scenes.All<ClipPlayer>().Select(player => player.Play(clip))
            .Concat(world.Scenes.All<Figure>().Select(figure => figure.Drawing?.Play(clip)))
            .Concat(world.Scenes.All<FigureImage>().Select(figure => figure.Drawing?.Play(clip)));
        // ToList makes every player start the clip. Testing the lazy sequence directly would stop
        // at the first one that has it and leave the rest still. A figure without a drawing counts
        // as null.
        if (played.ToList().TrueForAll(state => state is null))
            Console.Error.WriteLine($"Nothing there has a clip {clip}");
    }
}
