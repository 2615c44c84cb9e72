using Scripts.GameMap.Widgets;

namespace Scripts.GameMap;

/// <summary>What stories do with the things and people of a scene.</summary>
internal static class Staging
{
    /// <summary>How long a map takes to go black, or light.</summary>
    private const float ScreenSeconds = 1;

    /// <summary>Where people on this map speak.</summary>
    public static DialogPanelUI DialogPanel => Scenes.First<DialogPanelUI>() ?? throw new InvalidOperationException("There is no DialogPanelUI");

    private static Scenes Scenes => World.Current.Scenes;

    public static SceneObject OrThrow(this SceneObject? thing, string what) =>
        thing.Alive() ?? throw new InvalidOperationException($"The story doesn't find {what}");

    public static HybridMixer MixerOf(SceneObject? who) =>
        who.Alive()?.Get<HybridMixer>() ?? throw new InvalidOperationException("找不到拥有HybridMixer组件的物体");

    /// <summary>The mixer of a child which bears the name of the template it was made of.</summary>
    public static HybridMixer MixerOf(SceneObject? parent, SceneObject? template) =>
        MixerOf(parent.Alive()?.Transform.Children.FirstOrDefault(child => child.Owner.Name == template?.Name)?.Owner);

    /// <summary>Puts somebody on a marker, looking the way it looks.</summary>
    public static void Place(SceneObject? who, SceneObject? marker)
    {
        var (character, to) = (who.OrThrow("whom to place").Transform, marker.OrThrow("where to place him").Transform);
        using var held = new CharacterMoveHelper(character.Owner);
        (character.Position, character.Rotation) = (to.Position, to.Rotation);
    }

    /// <summary>Turns somebody the way that something else looks.</summary>
    public static async Task Rotate(SceneObject? who, SceneObject? like, float seconds, bool waits)
    {
        var (character, to) = (who.OrThrow("who turns").Transform, like.OrThrow("where to").Transform.Rotation);
        using var held = new CharacterMoveHelper(character.Owner);
        if (seconds <= 0)
            character.Rotation = to;
        else if (waits)
            await character.RotateTo(to, seconds);
        else
            _ = character.RotateTo(to, seconds);
    }

    /// <summary>A mood pops up over somebody, and vanishes after so many seconds.</summary>
    public static async Task ShowEmotion(Sprite? mark, Transform? parent, Vector3 offset, float seconds, bool waits)
    {
        var tag = new SceneObject("temp EmotionTag");
        tag.Add<SpriteRenderer>().Sprite = mark;
        tag.Add<K7EmotionTagView>();
        tag.Transform.SetParent(parent, keepWorld: false);
        tag.Transform.LocalPosition = offset;
        var pop = PopUp(tag, seconds);
        if (waits)
            await pop;
    }

    /// <summary>Shows a sign that is gone after so many seconds.</summary>
    public static Tween PopUp(SceneObject tag, float seconds)
    {
        tag.Transform.LocalScale = default;
        return tag.Transform.ScaleTo(1, seconds).With(Ease.OutElastic).Then(tag.Destroy);
    }

    /// <summary>Lets the map go light, or black.</summary>
    public static Task SwitchScreen(bool isBright)
    {
        var screen = Scenes.First<StoryScreen>() ?? throw new InvalidOperationException("There is no StoryScreen");
        var done = new TaskCompletionSource();
        if (isBright)
            screen.LightScreen(ScreenSeconds, done.SetResult);
        else
            screen.BlackScreen(ScreenSeconds, done.SetResult);
        return done.Task;
    }

    /// <summary>Plays a timeline to its end. What carries it is only there meanwhile.</summary>
    public static async Task PlayTimeline(Func<Director?> find, bool lightBefore, bool blackAfter)
    {
        if (lightBefore)
            await SwitchScreen(isBright: true);
        var director = find().Alive() ?? throw new InvalidOperationException("There is no timeline to play");
        director.Owner.Active = true;
        director.Play();
        await Frame.Until(() => director.IsGone() || !director.IsPlaying);
        director.Alive()?.Owner.Active = false;
        if (blackAfter)
            await SwitchScreen(isBright: false);
    }

    /// <summary>One line after the other.</summary>
    public static async Task Say(IReadOnlyList<K7NodeSingleDialog> lines)
    {
        await Frame.End();
        foreach (var line in lines)
        {
            var panel = DialogPanel;
            await (line.m_IsAutoPlay ? panel.Show(line.m_Role, line.m_Content, line.m_AutoDelay) : panel.Show(line.m_Role, line.m_Content));
        }
    }

    /// <summary>Switches a camera. Of those that are on, the one with the highest priority shows the scene.</summary>
    public static void SwitchCamera(SceneObject? camera, bool isOn)
    {
        if (camera.IsGone())
            EngineConsole.Error("错误：找不到指定摄像机!");
        else
            camera.Active = isOn;
    }

    public static async Task Hold(float seconds, IKXLogger logger)
    {
        logger.Info("begin hold!");
        await Frame.Wait(seconds);
        logger.Info("end hold!");
    }
}
