/*
 * Checks the authored skill content at rest: script texts and timeline assets are read from the
 * open bundles, and no skill is played. Regular expressions pull names and times out of the
 * scripts, and the tests hold these against the asset keys or against times worked out from the
 * timelines. Each test gathers what doesn't fit and asserts that nothing was gathered, so a
 * failure lists the offenders instead of stopping at the first.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Corvane.Timeline;
using Timeline = Engine.Timeline;

namespace K7.BattleGUI.Tests;

/// <summary>What authors wrote for skills, against the scripts that call it.</summary>
public sealed partial class SkillTimelineTests : BattleStage
{
    private const string Home = "Assets/BuildSource/", Skills = $"{Home}Skills/", Scripts = $"{Home}BattleAssets/";

    private IEnumerable<string> Keys(string folder) =>
        World.Assets.Open.SelectMany(bundle => bundle.Keys).Where(key => key.StartsWith(folder, StringComparison.Ordinal));

    [GeneratedRegex(@"Timeline: ([\w/]+)")]
    private static partial Regex Timelines();

    [GeneratedRegex(@"(?:EftPath|EffectPath): ([^,}\s]+)")]
    private static partial Regex Effects();

    [GeneratedRegex(@"SoundEffect: ([^,}\s]+)")]
    private static partial Regex Sounds();

    [GeneratedRegex(@"^Icon: (\S+)", RegexOptions.Multiline)]
    private static partial Regex Icons();

    [GeneratedRegex(@"Time: ([\d.]+), Key: damage")]
    private static partial Regex Blows();

    /// <summary>
    /// A match fills one group only: the first holds how long a bullet_time of the caster lasts,
    /// the second when a hit check happens. Whoever reads it must test which of the two has text.
    /// </summary>
    [GeneratedRegex(@"Key: bullet_time, Cmd: ""{Src: caster, Duration: ([\d.]+)|Time: ([\d.]+), Key: hit_(?:manual_)?check")]
    private static partial Regex Delays();

    [Fact]
    public void Whatever_scripts_show_exists()
    {
        var scripts = Keys(Scripts).Select(key => World.Assets.Get<TextAsset>(key)!.Text).ToList();
        // References are spelt in different ways. Timelines and icons are bare names that need
        // folder and extension, so "Icon: a" asks for Assets/BuildSource/Icons/a.png. Effects and
        // sounds are paths, which get Home in front unless they already start with "Assets/".
        var asked = Asked(Timelines()).Select(name => $"{Skills}{name}.playable")
            .Concat(Asked(Effects())).Concat(Asked(Sounds()))
            .Concat(Asked(Icons()).Select(name => $"{Home}Icons/{name}.png"))
            .Select(path => path.StartsWith("Assets/", StringComparison.Ordinal) ? path : Home + path)
            .Distinct().ToList();
        // If a pattern no longer matched the scripts, few or no paths would be asked for and the
        // next check would pass for want of work.
        Assert.True(asked.Count > 170);
        Assert.Empty(asked.Except(Keys(Home)));

        IEnumerable<string> Asked(Regex what) => scripts.SelectMany(text => what.Matches(text)).Select(match => match.Groups[1].Value);
    }

    [Fact]
    public void Everybody_has_a_head_and_a_card_and_every_card_a_cover()
    {
        var covers = $"{Home}CardCover/";
        var asked = Names("RoleAsset").SelectMany(name => (string[])[$"{covers}{name}/{name}_头像.png", $"{covers}{name}/{name}_卡牌.png"])
            .Concat(Names("CardAsset").Select(name => $"{covers}{name}.png"));
        Assert.Empty(asked.Except(Keys(covers)));

        // Those who fight for the story look as they do elsewhere.
        IEnumerable<string> Names(string kind) => Keys($"{Scripts}{kind}/").Select(key => Path.GetFileNameWithoutExtension(key).Replace("PVE", "", StringComparison.Ordinal)).Distinct();
    }

    [Fact]
    public void Every_blow_lands_when_its_script_counts_the_damage()
    {
        var wrong = new List<string>();
        var checkedBlows = 0;
        foreach (var key in Keys($"{Scripts}SkillAsset/"))
        {
            var script = World.Assets.Get<TextAsset>(key)!.Text;
            // Arrows that rain down take their time.
            if (!Timelines().Match(script).Success || script.Contains("star_rain", StringComparison.Ordinal))
                continue;
            var name = Timelines().Match(script).Groups[1].Value;
            // The damage of those whom a later check finds, or of a time that stood still, comes so much later.
            var delay = Delays().Match(script) is { Success: true } match ? Number(match.Groups[1].Length > 0 ? match.Groups[1] : match.Groups[2]) : 0;
            var strikes = Strikes(name).ToList();
            foreach (var time in Blows().Matches(script).Select(blow => Number(blow.Groups[1]) + delay).Distinct())
            {
                checkedBlows++;
                // Without a delay a strike must lie within 1/60 s of the damage; with one, 0.11 s
                // is enough. Damage at 0.5 with a delay of 0.3 is expected at 0.8, so a strike at
                // 0.88 passes. Without the delay, a strike at 0.58 for damage at 0.5 fails.
                if (!strikes.Exists(strike => Math.Abs(strike - time) < 0.11 && (delay > 0 || Math.Abs(strike - time) < 1 / 60f)))
                    wrong.Add($"{name}: damage at {time}, blows at {string.Join(", ", strikes)}");
            }
        }
        Assert.Empty(wrong);
        Assert.True(checkedBlows > 35);

        static double Number(Group text) => double.Parse(text.Value, CultureInfo.InvariantCulture);
    }

    [Fact]
    public void No_effect_is_cut_off_by_the_end_of_its_timeline()
    {
        // The measure is the end of the one animation track, not of the longest track. The 0.001
        // keeps rounding in the stored times from counting as a cut.
        var cut = from key in Keys(Skills)
                  let timeline = World.Assets.Get<Timeline>(key)!
                  let end = timeline.Tracks.OfType<AnimationTrack>().Single().End
                  from effect in timeline.Tracks.OfType<MotionControlTrack>().SelectMany(track => track.Clips)
                  where effect.End > end + 0.001
                  select $"{key}: {effect.prefabGameObject!.Name} lasts until {effect.End:F2}, the motion until {end:F2}";
        Assert.Empty(cut);
    }

    /// <summary>When the figure's own motions strike.</summary>
    private IEnumerable<double> Strikes(string name)
    {
        var figure = new FigureDrawing(FigureBook.Default!, name.Split('/')[0]);
        foreach (var part in Load<Timeline>($"Skills/{name}.playable").Tracks.OfType<AnimationTrack>().Single().Clips)
        {
            // An event's time counts within its source clip, so it is moved to the timeline by
            // where the part starts, what it skips and how fast it runs. With Start 0.5, ClipIn
            // 0.2 and Speed 2, an event at 0.6 strikes at 0.5 + 0.4 / 2 = 0.7.
            foreach (var moment in figure.Clip(part.Clip.Name)!.Events.Where(moment => moment.Name is "hit" or "release"))
                yield return part.Start + (moment.Time - part.ClipIn) / part.Speed;
        }
    }
}
