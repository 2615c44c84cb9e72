using Engine;
using K7.ServerAPI;
using Scripts.GameMap;

namespace App.Stories.Tests;

/// <summary>Somebody who walks over a story map by taps alone, and reads what he is told.</summary>
internal sealed class MapPlayer(WholeGame game)
{
    /// <summary>Seconds for the longest way.</summary>
    private const float Walk = 60;

    /// <summary>When he has read a line.</summary>
    private double nextClick;

    /// <summary>Chooses among the answers to a question; the first, unless it is set.</summary>
    public Func<string, IReadOnlyList<string>, int>? Answer { get; set; }

    /// <summary>Gets each line that he reads.</summary>
    public Action<string>? Heard { get; set; }

    private Scenes Scenes => game.World.Scenes;

    public string Map => Scenes.Active.Name;

    public Transform Me => K7GameSceneConfig.Current!.m_Player!.Transform;

    /// <summary>What he can do where he stands.</summary>
    public IEnumerable<Button> Offers => Scenes.All<EventTriggerPanelUI>().SelectMany(panel => panel.buttons).Where(button => button.Owner.ActiveInHierarchy);

    public DialogPanelUI? Talk => Scenes.First<DialogPanelUI>() is { dialogPanel.ActiveInHierarchy: true } panel ? panel : null;

    /// <summary>He may walk, and nobody speaks.</summary>
    public bool IsFree => Talk is null && Scenes.First<K7PlayerInputControl>() is { Controlable: true }
        && !game.IsOpen<LoadingPanelUI>() && Scenes.First<StoryScreen>() is { m_Screen.Owner.Active: false };

    /// <summary>What the game complains about. Answers of the host that overtake each other are no reason.</summary>
    public IEnumerable<string> Complaints => game.Errors.Where(error => !error.Contains("版本号不对", StringComparison.Ordinal));

    /// <summary>For tests that come after: no map is open any more.</summary>
    public void Vanish()
    {
        foreach (var scene in Scenes.Open.ToArray())
            Scenes.Close(scene);
        UIManager.Instance.SetWindowStackIndex(WindowStackIndex.StackNormal);
    }

    /// <summary>Taps what he sees of something, again and again, until he can do it.</summary>
    public Button GoTo(string name)
    {
        var (taps, before) = (0, default(Vector3));
        game.Until(
            () =>
            {
                // What he passes on his way is gone again when he wants to press it.
                var stands = Me.Position == before;
                before = Me.Position;
                if (Offer(name) is not null)
                    return stands;
                Assert.True(taps < 60 * Walk, $"{name} at {Scenes.Find(name)?.Transform.Position} can't be reached from {Me.Position}; there are {string.Join(", ", Offers.Select(offer => offer.Label!.Text))}");
                // Somebody may speak to him on the way.
                if (Talk is not null)
                    ReadOn();
                else if (IsFree && taps++ % 60 == 0)
                    Tap((Scenes.Find(name) ?? throw new InvalidOperationException($"{name} is gone")).Transform.Position + new Vector3(0, 0.4f, 0));
                return false;
            },
            Walk + 10);
        return Offer(name)!;
    }

    /// <summary>Without the way, which takes long.</summary>
    public void StandBefore(SceneObject thing)
    {
        var place = thing.Transform.Position with { y = 0 };
        // As near as others leave room.
        var away = Enumerable.Range(0, 8).Select(i => 1.3f + i * 0.2f).First(away => HasRoom(place - new Vector3(0, 0, away)));
        Me.Position = place - new Vector3(0, 0, away);
        Me.Rotation = Quaternion.Identity;
        game.Wait(0.1f);
    }

    private bool HasRoom(Vector3 place)
    {
        var found = new Collider[8];
        var count = game.World.System<Physics>().Find(place + new Vector3(0, 0.6f, 0), 0.36f, found);
        return found.Take(count).All(other => other.IsTrigger || other.Transform == Me);
    }

    /// <summary>Goes there and does what can be done.</summary>
    public void Do(string name) => game.Tap(GoTo(name));

    /// <summary>Reads on until he is free, or has left the map.</summary>
    public void Read()
    {
        var map = Scenes.Active;
        game.Until(
            () =>
            {
                ReadOn();
                return !map.IsLoaded || IsFree;
            },
            Walk);
    }

    private void ReadOn()
    {
        if (UIManager.Instance.GetWindow<ShowBonusPanel>() is { } rewards)
            game.Tap(rewards.m_BackButton);
        if (Talk is not { } talk || game.World.Time.Now < nextClick)
            return;
        // Faster ones count as double clicks.
        nextClick = game.World.Time.Now + 0.25;
        var line = (talk.asidePanel.Active ? talk.asideDialogText : talk.dialogText).Text;
        Heard?.Invoke(line);
        var answers = talk.selectButtons.Where(button => button.Owner.ActiveInHierarchy).ToList();
        if (answers.Count > 0)
            game.World.Tap(answers[Answer?.Invoke(line, [.. answers.Select(button => button.Label!.Text)]) ?? 0]);
        else
            game.World.Tap(talk.dialogPanel.Find("CoverButton")!.Get<Button>()!);
    }

    private Button? Offer(string name) => Offers.FirstOrDefault(button => button.Label!.Text.EndsWith($"({name})", StringComparison.Ordinal));

    /// <summary>What is beyond the edge of the screen is reached in steps.</summary>
    private void Tap(Vector3 place)
    {
        var screen = game.World.Screen;
        // The stick is at the left, what he can do at the right.
        var side = screen.Width * 0.235f;
        var point = Camera.Main!.ToScreen(place);
        for (var nearer = place; point.z <= 1 || point.x < side || point.x > screen.Width - side || point.y < 60 || point.y > screen.Height - 200;)
        {
            nearer = Vector3.Lerp(Me.Position, nearer, 0.8f);
            if (Vector3.Distance(nearer, Me.Position) < 0.5f)
                return;
            point = Camera.Main.ToScreen(nearer);
        }
        game.World.Tap((Vector2)point);
    }
}

/// <summary>How far the stories of the maps are for the player who is logged in.</summary>
internal static class StoryState
{
    public static string Get(string name) => GameHostApiCtrl.Current!.Root!.RpgData.GetDomainParas().GetString(name);

    /// <summary>Only in this process: the game host keeps what it knows.</summary>
    public static void Set(string name, string value) => GameHostApiCtrl.Current!.Root!.RpgData.GetDomainParas().SetString(name, value);
}
