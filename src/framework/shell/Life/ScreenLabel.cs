/*
 * Draws one message at a time, centred along the top edge of the screen. Show stores the text and
 * colour, stops what ran before and either switches the label on for good or starts a Display
 * routine that blinks it. The two meet in the showing flag: the routine sets it, and the draw pass
 * reads it and switches the component off while it is false.
 */
using System.Collections;

namespace KXFrameWork.Common;

public sealed class ScreenLabel : SingletonMB<ScreenLabel, IScreenlabel>, IScreenlabel
{
    private const float Forever = float.MaxValue;
    private static readonly IKXLogger logger = KXLogManager.GetLogger("SLabel");

    private TextStyle style = new() { Size = 48, Color = Color.Red };
    private Routine? display;
    private bool showing;

    internal bool IsShowing => showing;

    /// <summary>Texts go to the log instead.</summary>
    public static bool Disabled { get; set; } = KXRuntimeOptions.Has("No_ScreenLabel", false);

    public string Message { get; private set; } = "";

    public void Show(string msg, Color color) => Show(msg, color, 1, 0, Forever, 0);
    public void Show(string msg, Color color, float howLong) => Show(msg, color, 1, 0, howLong, 0);

    public void Show(string msg, Color color, int count, float delay, float howLong, float skipped)
    {
        if (Disabled)
        {
            // A caller may repeat the same text every frame, so only a change of text is logged.
            if (msg != Message)
                logger.Info(msg);
            Message = msg;
            return;
        }
        style = style with { Color = color };
        Message = msg;
        // A routine left running would go on toggling the flag for the new message.
        display?.Stop();
        display = null;
        showing = false;
        if (msg.InVisible())
            return;
        Enabled = true;
        // Without a delay or an end there is nothing to time, so no routine is needed.
        if (delay == 0 && howLong == Forever)
            showing = true;
        else
            display = StartRoutine(Display(count, delay, howLong, skipped));
    }

    /// <summary>The passes end by themselves while there is nothing to show.</summary>
    protected override void OnDrawImmediate(ImmediateGui gui)
    {
        if (Disabled || !showing)
        {
            Enabled = false;
            return;
        }
        var size = gui.Measure(Message, style);
        gui.Label(new(World.Screen.Width / 2 - size.x / 2, 0, size.x, size.y), Message, style);
    }

    /// <summary>
    /// With count 2, delay 1, howLong 3 and skipped 2 the label shows from 1 to 4 and from 6 to 9.
    /// </summary>
    private IEnumerator Display(int count, float delay, float howLong, float skipped)
    {
        if (delay > 0)
            yield return Wait.For(delay);
        for (var i = 0; i < count; i++)
        {
            // The draw pass may have switched the component off during the delay or a gap, so each
            // turn switches it on again.
            Enabled = showing = true;
            if (howLong == Forever)
                yield break;
            yield return Wait.For(howLong);
            showing = false;
            yield return Wait.For(skipped);
        }
    }
}
