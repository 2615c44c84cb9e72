/*
 * Tests skills in two ways: SkillTimelineTests compares script texts with the timeline assets
 * without playing them, and TimelordTests plays timelines in a stepped world. There, most tests
 * build a fighter, start a skill on its mixer, step the time forward and look at the directors,
 * weights and scene objects that are left. Play notes each skill that stops in a list shared by
 * the helpers and tests of the class. The lengths of the steps belong to the assertions after
 * them, so a change to a skill's length or blending can call for other steps.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Corvane.Timeline;
using Timeline = Engine.Timeline;

namespace BattleViewTests;

/// <summary>What authors wrote for skills, against the scripts that call it.</summary>
public sealed partial class SkillTimelineTests : BattleStage
{
    private const string Home = "Assets/BuildSource/", Skills = $"{Home}Skills/", Scripts = $"{Home}BattleAssets/";

    /// <summary>
    /// The result is lazy and walks all open bundles again at each enumeration. The comparison is
    /// ordinal, so a folder in other letter case finds nothing.
    /// </summary>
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

    [GeneratedRegex(@"Key: bullet_time, Cmd: ""{Src: caster, Duration: ([\d.]+)|Time: ([\d.]+), Key: hit_(?:manual_)?check")]
    private static partial Regex Delays();

    [Fact]
    public void Whatever_scripts_show_exists()
    {
        // Asked goes through the scripts once for each pattern; the list keeps the assets from
        // being fetched anew each time.
        var scripts = Keys(Scripts).Select(key => World.Assets.Get<TextAsset>(key)!.Text).ToList();
        var asked = Asked(Timelines()).Select(name => $"{Skills}{name}.playable")
            .Concat(Asked(Effects())).Concat(Asked(Sounds()))
            .Concat(Asked(Icons()).Select(name => $"{Home}Icons/{name}.png"))
            .Select(path => path.StartsWith("Assets/", StringComparison.Ordinal) ? path : Home + path)
            .Distinct().ToList();
        Assert.True(asked.Count > 170);
        Assert.Empty(asked.Except(Keys(Home)));

        IEnumerable<string> Asked(Regex what) => scripts.SelectMany(text => what.Matches(text)).Select(match => match.Groups[1].Value);
    }

    [Fact]
    public void Everybody_has_a_head_and_a_card_and_every_card_a_cover()
    {
        var covers = $"{Home}CardCover/";
        // Names come from the files of a folder, without extension and "PVE": PVEabc and abc both
        // ask for abc/abc_头像.png and abc/abc_卡牌.png, once.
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
            // Only the first timeline a script names is examined, and all damage times of the
            // script are held against its strikes.
            var name = Timelines().Match(script).Groups[1].Value;
            // The damage of those whom a later check finds, or of a time that stood still, comes so much later.
            var delay = Delays().Match(script) is { Success: true } match ? Number(match.Groups[1].Length > 0 ? match.Groups[1] : match.Groups[2]) : 0;
            var strikes = Strikes(name).ToList();
            // Damage written several times for the same moment counts once, in the comparison and
            // in checkedBlows alike.
            foreach (var time in Blows().Matches(script).Select(blow => Number(blow.Groups[1]) + delay).Distinct())
            {
                checkedBlows++;
                if (!strikes.Exists(strike => Math.Abs(strike - time) < 0.11 && (delay > 0 || Math.Abs(strike - time) < 1 / 60f)))
                    wrong.Add($"{name}: damage at {time}, blows at {string.Join(", ", strikes)}");
            }
        }
        Assert.Empty(wrong);
        Assert.True(checkedBlows > 35);

        // The scripts write a decimal point, which the machine's own culture might read
        // differently.
        static double Number(Group text) => double.Parse(text.Value, CultureInfo.InvariantCulture);
    }

    [Fact]
    public void No_effect_is_cut_off_by_the_end_of_its_timeline()
    {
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
        // The part before the slash names the figure: "mo_zhezhi/atk1" is looked up on mo_zhezhi.
        // As an iterator, the method does nothing, and throws nothing, until its result is
        // enumerated.
        var figure = new FigureDrawing(FigureBook.Default!, name.Split('/')[0]);
        foreach (var part in Load<Timeline>($"Skills/{name}.playable").Tracks.OfType<AnimationTrack>().Single().Clips)
        {
            foreach (var moment in figure.Clip(part.Clip.Name)!.Events.Where(moment => moment.Name is "hit" or "release"))
                yield return part.Start + (moment.Time - part.ClipIn) / part.Speed;
        }
    }
}

/// <summary>Skills on the bodies of those who play them.</summary>
public sealed class TimelordTests : BattleStage
{
    /// <summary>
    /// Skills in the order in which they stopped, one entry for each Stopped event. xUnit makes a
    /// new instance for each test, so it starts empty.
    /// </summary>
    private readonly List<string> ended = [];

    /// <summary>
    /// Puts the model of the given key on the common role prefab, with the animator controller that
    /// the model itself brings. The key is also the first part of the skill names.
    /// </summary>
    private BattleRoleView Fighter(string key)
    {
        var view = Load<BattleRoleView>("Battle/Prefabs/BattleRole.prefab").Instantiate();
        var model = Load<SceneObject>($"RoleModels/{key}.prefab");
        view.ShowModel(model, model.Get<Animator>()!.Controller);
        return view;
    }

    /// <summary>
    /// Starts a skill on the fighter's mixer with the same two times for each skill. The handler is
    /// attached after the start, so a stop raised within TimelineTools.Play itself would not be
    /// noted.
    /// </summary>
    private TimelordDirector Play(BattleRoleView view, string skill, bool isUnscaled = false)
    {
        var played = TimelineTools.Play(view.m_TimelordMixer, Load<Timeline>($"Skills/{skill}.playable"), 0.1f, 0.3f, isUnscaled);
        played.director!.Stopped += _ => ended.Add(skill);
        return played;
    }

    [Fact]
    public void Each_skill_ends_by_itself_and_says_so_once()
    {
        // The slice turns Assets/BuildSource/Skills/mo_zhezhi/atk1.playable into mo_zhezhi/atk1.
        // It cuts by length alone, so it relies on each .playable lying under that folder.
        var skills = World.Assets.Open.SelectMany(bundle => bundle.Keys).Where(key => key.EndsWith(".playable", StringComparison.Ordinal))
            .Select(key => key["Assets/BuildSource/Skills/".Length..^".playable".Length]).ToList();
        Assert.NotEmpty(skills);
        // Each skill gets a fighter of its own, so none pushes another off a mixer. ConvertAll
        // runs at once, which means that all are started before time moves.
        var mixers = skills.ConvertAll(skill =>
        {
            var view = Fighter(skill.Split('/')[0]);
            Play(view, skill);
            return view.m_TimelordMixer;
        });
        // This must outlast the longest skill, since they all run side by side.
        Step(3);
        // Skills of different length end in different order, hence the sorting. The lists still
        // differ if one never ends or ends twice.
        Assert.Equal(skills.Order(), ended.Order());
        Assert.All(mixers, mixer => Assert.Empty(mixer.Directors));
        Assert.Empty(World.Scenes.All<Director>());
        Assert.Empty(World.Scenes.All<ParticleSystem>());
        Assert.Empty(Errors);
    }

    [Fact]
    public void One_that_goes_on_makes_no_garbage()
    {
        // The skill is played through once first, so that what is allocated only on first use
        // falls outside the measurement.
        var view = Fighter("mo_zhezhi");
        Play(view, "mo_zhezhi/aoyi");
        Step(3);
        Play(view, "mo_zhezhi/aoyi");
        Step(0.1f);
        // Each entry is what one step allocated on this thread. Sorting the 61 entries runs the
        // steps and puts the median at index 30, so a few frames that allocate for other reasons
        // don't fail the test.
        var made = Enumerable.Range(0, 61).Select(_ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            World.Step();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }).Order().ToList();
        // The director is still there after the last measured step, which shows that the skill
        // hadn't ended and been removed meanwhile.
        Assert.Single(World.Scenes.All<Director>());
        Assert.Equal(0, made[30]);
    }

    [Fact]
    public void One_that_is_stopped_while_it_takes_the_body_gives_it_back_from_there()
    {
        var view = Fighter("mo_zhezhi");
        var skill = Play(view, "mo_zhezhi/aoyi");
        Step(0.07f);
        var taken = skill.director!.AnimationWeight;
        Assert.True(skill.IsBlendingIn && taken is > 0.3f and < 0.9f);
        var told = 0;
        // The stop comes while the weight is still rising. Fading over 0.5 s takes 2 of weight per
        // second, so 0.1 s takes 0.2, from whatever was reached: 0.7 would become 0.5. A jump to
        // full weight before fading would break the next comparison.
        skill.Stop(0.5f, () => told++);
        Step(0.1f);
        Assert.Equal(taken - 0.2f, skill.director.AnimationWeight, 0.02f);
        Step(0.5f);
        // Both ways of telling, the callback given to Stop and the Stopped event, must come
        // exactly once.
        Assert.Equal((1, 1), (told, ended.Count));
    }

    [Fact]
    public void The_same_skill_twice_leaves_the_second_to_play_to_its_end()
    {
        var view = Fighter("mo_zhezhi");
        // Both plays use the same timeline, which is the key of the mixer's Directors. When the
        // first has faded out, the one entry left must be the second: the end of the old one may
        // not remove its successor.
        var first = Play(view, "mo_zhezhi/atk1");
        Step(0.3f);
        var second = Play(view, "mo_zhezhi/atk1");
        Step(0.2f);
        Assert.Equal((true, true), (first.IsBlendingOut, second.IsPlaying));
        Step(0.35f);
        Assert.Single(ended);
        Assert.Same(second, Assert.Single(view.m_TimelordMixer.Directors).Value);
        Step(0.5f);
        Assert.Equal(2, ended.Count);
        Assert.Empty(view.m_TimelordMixer.Directors);
    }

    [Fact]
    public void A_great_skill_goes_on_while_the_game_stands_still()
    {
        var view = Fighter("mo_zhezhi");
        // With a scale of 0 only what runs on unscaled time moves on. Both skills go to the same
        // mixer, yet only the unscaled one may end.
        World.Time.Scale = 0;
        Play(view, "mo_zhezhi/atk1");
        Play(view, "mo_zhezhi/aoyi", isUnscaled: true);
        Step(3);
        Assert.Equal(["mo_zhezhi/aoyi"], ended);
        // Only one animator drives the body, however it is asked to.
        view.PlayTimeline("mo_zhezhi/atk1", isUnscaledTime: false);
        Assert.Same(view.m_Animator, Assert.Single(view.Owner.AllBelow<Animator>(), animator => animator.Enabled));
    }

    [Fact]
    public void One_that_waits_for_its_turn_is_played_after_the_other()
    {
        var view = Fighter("mo_zhezhi");
        var first = Play(view, "mo_zhezhi/atk1");
        Step(0.1f);
        var next = Load<Timeline>("Skills/mo_zhezhi/atk2.playable");
        // The waiting director is put together by hand: it gets its timeline, is bound to the
        // fighter's animator and is entered in Directors under that timeline. Only then is the
        // mixer asked to play that timeline, without cutting off the first.
        var waiting = new SceneObject("next").Add<Director>();
        waiting.Timeline = next;
        TimelineTools.Bind(waiting, view.m_Animator.Owner);
        view.m_TimelordMixer.Directors.Add(next, waiting.Owner.Add<TimelordDirector>());
        view.m_TimelordMixer.Play(next, playImmediately: false);
        Step(0.1f);
        Assert.Equal((true, false), (first.IsPlaying, waiting.IsPlaying));
        Step(0.5f);
        Assert.True(waiting.IsPlaying);
    }

    /// <summary>
    /// The offset turns with the fighter and with the effect's own 90 degrees, and the last three
    /// numbers are what remains of it relative to the fighter at (3, 0, 1). In the third row both
    /// turns make 180 degrees, so z 1 becomes -1 while the height 2 stays, and the copy is expected
    /// at (3, 2, 0).
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0, 0, 0, 0, -1)]
    [InlineData(0, 0, 0, 1, 1, 0, 0)]
    [InlineData(90, 0, 2, 1, 0, 2, -1)]
    public void An_effect_stands_beside_whoever_it_belongs_to_as_he_is_turned(float turn, float x, float y, float z, float atX, float atY, float atZ)
    {
        var view = Fighter("mo_zhezhi");
        (view.Transform.Position, view.Transform.Euler) = (new(3, 0, 1), new(0, turn, 0));
        var effect = new MotionControlPlayableAsset
        {
            prefabGameObject = Load<SceneObject>("BattleEffects/cut.prefab"), sourceGameObject = "who", locateGameObject = "who",
            offsetPosition = new(x, y, z), offsetRotation = new(0, 90, 0), Start = 0.1,
        };
        var director = new SceneObject("effect").Add<Director>();
        director.Timeline = new() { Tracks = [new MotionControlTrack { Clips = [effect] }] };
        TimelineTools.Bind(director, view.m_Animator.Owner);
        director.Play();
        // The copy is there as soon as the director plays, but stays inactive until its clip
        // starts at 0.1. After 0.15 s it shows, and 0.5 s later it must be gone.
        var copy = view.Owner.FindDeep("cut [Timeline]")!;
        Assert.False(copy.Active);
        Step(0.15f);
        Assert.True(copy.Active);
        Assert.Equal(0, Vector3.Distance(new Vector3(3 + atX, atY, 1 + atZ), copy.Transform.Position), 0.001f);
        Assert.Equal(0, Quaternion.Angle(Quaternion.FromEuler(new(0, turn + 90, 0)), copy.Transform.Rotation), 0.1f);
        Step(0.5f);
        Assert.True(copy.IsGone());
    }

    [Fact]
    public void An_effect_beside_nobody_stands_by_its_offset_from_where_its_template_puts_it()
    {
        var template = Load<SceneObject>("BattleEffects/cut.prefab");
        var director = new SceneObject("effect").Add<Director>();
        // Neither source nor place is named here, so the offset is added to the template's
        // position unturned, although the effect itself is turned by 90 degrees.
        var effect = new MotionControlPlayableAsset { prefabGameObject = template, offsetPosition = new(1, 2, 3), offsetRotation = new(0, 90, 0) };
        director.Timeline = new() { Tracks = [new MotionControlTrack { Clips = [effect] }] };
        director.Play();
        Step(0.1f);
        var copy = World.Scenes.All<ParticleSystem>()[0].Transform;
        // The particle system may sit on a child of the copy, while the offset applies to the
        // topmost object.
        while (copy.Parent is not null)
            copy = copy.Parent;
        Assert.Equal(template.Transform.LocalPosition + new Vector3(1, 2, 3), copy.Position);
        Assert.Equal(0, Quaternion.Angle(template.Transform.LocalRotation * Quaternion.FromEuler(new(0, 90, 0)), copy.Rotation), 0.1f);
    }
}
