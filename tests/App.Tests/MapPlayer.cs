using Engine;
using Scripts.GameMap;

namespace QinglanValley.Tests;

/// <summary>Somebody who walks over a story map by taps alone, and reads what he is told.</summary>
internal sealed class MapPlayer(WholeGame game)
{
    /// <summary>Seconds for the longest way.</summary>
    private const float Walk = 60;

    private Scenes Scenes => game.World.Scenes;

    public string Map => Scenes.Active.Name;

    public Transform Me => K7GameSceneConfig.Current!.m_Player!.Transform;

    /// <summary>What he can do where he stands.</summary>
    public IEnumerable<Button> Offers => Scenes.All<EventTriggerPanelUI>().SelectMany(panel => panel.buttons).Where(button => button.Owner.ActiveInHierarchy);

    public DialogPanelUI? Talk => Scenes.First<DialogPanelUI>() is { dialogPanel.ActiveInHierarchy: true } panel ? panel : null;

    /// <summary>He may walk, and nobody speaks.</summary>
    public bool IsFree => Talk is null && Scenes.First<K7PlayerInputControl>() is { Controlable: true };

    /// <summary>Taps what he sees of something, again and again, until he can do it.</summary>
    public Button GoTo(string name)
    {
        var taps = 0;
        game.Until(
            () =>
            {
                if (Offer(name) is not null)
                    return true;
                // Somebody may speak to him on the way.
                if (Talk is not null)
                    ReadOn();
                else if (IsFree && taps++ % 60 == 0)
                    Tap(Scenes.Find(name)!.Transform.Position);
                return false;
            },
            Walk);
        return Offer(name)!;
    }

    /// <summary>Goes there and does what can be done.</summary>
    public void Do(string name) => game.Tap(GoTo(name));

    /// <summary>Reads on until he is free, or has left the map.</summary>
    /// <param name="answer">Chooses among the answers.</param>
    public void Read(Func<IReadOnlyList<string>, int>? answer = null)
    {
        var map = Scenes.Active;
        game.Until(
            () =>
            {
                ReadOn(answer);
                return !map.IsLoaded || IsFree;
            },
            Walk);
    }

    private void ReadOn(Func<IReadOnlyList<string>, int>? answer = null)
    {
        if (Talk is not { } talk)
            return;
        var answers = talk.selectButtons.Where(button => button.Owner.ActiveInHierarchy).ToList();
        if (answers.Count > 0)
            game.World.Tap(answers[answer?.Invoke([.. answers.Select(button => button.Label!.Text)]) ?? 0]);
        else
            game.World.Tap(talk.dialogPanel.Find("CoverButton")!.Get<Button>()!);
    }

    private Button? Offer(string name) => Offers.FirstOrDefault(button => button.Label!.Text.EndsWith($"({name})", StringComparison.Ordinal));

    /// <summary>What is beyond the edge of the screen is reached in steps.</summary>
    private void Tap(Vector3 place)
    {
        var screen = game.World.Screen;
        var point = Camera.Main!.ToScreen(place);
        for (var nearer = place; point.z <= 1 || point.x < 450 || point.x > screen.Width - 450 || point.y < 60 || point.y > screen.Height - 200;)
        {
            nearer = Vector3.Lerp(Me.Position, nearer, 0.8f);
            if (Vector3.Distance(nearer, Me.Position) < 0.5f)
                return;
            point = Camera.Main.ToScreen(nearer);
        }
        game.World.Tap((Vector2)point);
    }
}
