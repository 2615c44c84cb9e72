/*
 * Plays a sound for each control the InputRouter reports as pressed, while this component is
 * enabled.
 */
namespace QinglanValley;

/// <summary>Lets everything on the canvases be heard when it is pressed.</summary>
public sealed class PressSounds : Component
{
    protected override void OnEnabled() => World.System<InputRouter>().Pressed += Play;
    protected override void OnDisabled() => World.System<InputRouter>().Pressed -= Play;

    private static void Play(Control control)
    {
        // The control's own PressSound wins even with an empty File, which keeps it silent.
        var sound = control.Get<PressSound>() is { } own ? own.File : control is Toggle ? "ui/selection.ogg" : control is Button ? "ui/press.ogg" : "";
        if (sound.Length > 0)
            AudioManager.Instance?.PlayBeside(sound);
    }
}
