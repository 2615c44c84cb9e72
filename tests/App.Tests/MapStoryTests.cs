using Engine;
using K7.BattleSystem.ServerShared;
using K7.ServerAPI;
using Scripts.GameMap;
using Scripts.GameMap.EventsGraph;

namespace QinglanValley.Tests;

/// <summary>The stories of the maps, to their last line.</summary>
[Collection(WholeGame.Tests)]
public sealed class MapStoryTests(WholeGame game) : IDisposable
{
    /// <summary>So many players at most, until one of them has heard each line.</summary>
    private const int Players = 24;

    private readonly MapPlayer player = new(game);
    private readonly Dictionary<string, int> chosen = [];
    private readonly HashSet<string> heard = [], lines = [];
    private readonly Action<string, ClientTeamInfo, ClientTeamInfo, Action<bool>> battle = AVGBattleNode.Begin;
    private Random luck = new(0);

    public void Dispose()
    {
        AVGBattleNode.Begin = battle;
        game.World.Time.Scale = 1;
    }

    [Theory]
    [InlineData("shanlu")]
    [InlineData("dukou")]
    public void Every_line_can_be_heard_every_answer_given_and_nobody_is_ever_stuck(string map)
    {
        // Each fight is lost and won, at once.
        AVGBattleNode.Begin = (_, _, _, callback) => callback(Choose("战斗", ["输", "赢"]) == 1);
        (player.Answer, player.Heard) = (Choose, line => heard.Add(line));
        game.World.Time.Scale = 4;
        for (var i = 0; i < Players && (i == 0 || !heard.IsSupersetOf(lines)); i++)
        {
            luck = new(i);
            game.NewPlayer();
            GameChapterConfig.Instance.ForgetFlags();
            Open(map);
            lines.UnionWith(Places(includeInactive: true).SelectMany(LinesOf));
            // It may take a second round until somebody has more to say.
            for (var (quiet, before) = (0, 0); quiet < 2 && !heard.IsSupersetOf(lines); quiet = heard.Count > before ? 0 : quiet + 1)
            {
                before = heard.Count;
                VisitEverybody(map);
            }
        }
        Assert.True(heard.IsSupersetOf(lines), "Nobody heard:\n" + string.Join('\n', lines.Except(heard)));
        Assert.Empty(game.Errors);
    }

    private void Open(string map)
    {
        game.World.Complete(GameHostApiCtrl.Current!.SwitchToSceneInChapter(map));
        Assert.True(game.World.Complete(K7SceneLoader.LoadScene(null, null)));
        game.Until(() => player.IsFree);
        game.Wait(0.5f);
        Assert.Equal(map, player.Map);
    }

    /// <summary>In any order, and between two of them somebody who isn't done yet: what he says may hold for a short while only.</summary>
    private void VisitEverybody(string map)
    {
        var names = Places().Select(place => place.Name).ToArray();
        luck.Shuffle(names);
        foreach (var name in names)
        {
            Visit(name, map);
            if (Places().Where(place => !heard.IsSupersetOf(LinesOf(place))).ToList() is { Count: > 0 } left)
                Visit(left[luck.Next(left.Count)].Name, map);
        }
    }

    private void Visit(string name, string map)
    {
        // The story may have taken somebody away.
        if (game.World.Scenes.Find(name)?.Get<SampleGameEvent>() is not { } place)
            return;
        player.StandBefore(place.Owner);
        if (place.m_TriggerType == SampleGameEventTriggerType.Clicked)
            player.Do(name);
        else
            game.Wait(0.3f);
        player.Read();
        if (player.Map != map)
            Open(map);
    }

    /// <summary>What was chosen least so far.</summary>
    private int Choose(string question, IReadOnlyList<string> answers)
    {
        var least = Enumerable.Range(0, answers.Count).MinBy(i => chosen.GetValueOrDefault(question + answers[i]));
        var key = question + answers[least];
        chosen[key] = chosen.GetValueOrDefault(key) + 1;
        heard.Add(key);
        return least;
    }

    private IEnumerable<SampleGameEvent> Places(bool includeInactive = false) =>
        game.World.Scenes.All<SampleGameEvent>(includeInactive).Where(place => place.GetNodeGraph() is not null && place.ButtonText.Length > 0);

    /// <summary>All that an author wrote for a place. An answer counts as a line.</summary>
    private static IEnumerable<string> LinesOf(SampleGameEvent place) => place.GetNodeGraph()!.Nodes.SelectMany(node => node switch
    {
        K7NodeAsideDialog aside => [aside.m_Dialog],
        qK7NodeDialogs talk => talk.m_Dialogs.Select(line => line.m_Content),
        K7NodeSelectV2 ask => ask.options.Select(answer => ask.content + answer),
        AVGBattleNode => ["战斗输", "战斗赢"],
        _ => Enumerable.Empty<string>(),
    });
}
