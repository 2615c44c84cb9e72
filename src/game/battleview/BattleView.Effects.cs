/*
 * Shows what lasts a moment: effects, marks on cells, sounds and bullet time. Effects and marks
 * are read from text and end in Show, which takes a pooled copy, waits, and gives it back. Bullet
 * time is a pair of calls: DoBulletTime freezes the clock, lifts those who take part and dims the
 * rest, and FinishBulletTime undoes it. The second needs the same ids as the first, because the
 * drawing queue is set back just for the roles it is given.
 */
using System.Globalization;
using K7.BattleGUI.BattleGrid;
using K7.BattleSystem;

namespace K7.BattleGUI;

// What flashes up and is gone, and the moments when the world holds its breath.
public sealed partial class BattleView
{
    private const string Source = "Assets/BuildSource/";
    private const string RangeTag = Source + "Battle/Indicator/Indicator_Tag.prefab";
    private const string BulletTimeScreen = Source + "Battle/Prefabs/BattleBulletTimeScreen.prefab";
    /// <summary>
    /// No earlier queue is remembered: FinishBulletTime simply writes the usual one to each part of
    /// the roles it is given.
    /// </summary>
    private const int UsualQueue = 3000, HighlightedQueue = 3002;

    /// <summary>How bright names, lives and numbers stay over a darkened field.</summary>
    private const float Shaded = 0.3f;

    /// <param name="pData">"eft:key;dur:seconds;pos:(x,y,z);rot:(x,y,z)", each as it is needed.</param>
    [KXRPCLong]
    public void DoPlayEffect(string pData)
    {
        var (effect, duration, place, turn) = ("", 1f, Vector3.Zero, Vector3.Zero);
        foreach (var part in pData.Split(';'))
        {
            // Pieces without a colon are skipped, such as the empty one after a last ';'. Whatever
            // follows a second colon is dropped.
            if (part.Split(':') is not [var key, var value, ..])
                continue;
            switch (key)
            {
                case "eft": effect = value; break;
                case "dur": duration = float.Parse(value, CultureInfo.InvariantCulture); break;
                case "pos": place = BattleVectorUtility.ToVector3(value); break;
                case "rot": turn = BattleVectorUtility.ToVector3(value); break;
            }
        }
        // Nobody awaits the effect, so what fails in it is logged here. Numbers that can't be read
        // throw earlier, to the caller.
        PlayEffect(effect, duration, place + AsideAt(place), Quaternion.FromEuler(turn)).CatchAndLog();
    }

    /// <summary>Ends when the effect is gone.</summary>
    public Task PlayEffect(string eftPath, float duration, Vector3 position, Quaternion rotation) =>
        Show(eftPath.Contains(Source, StringComparison.Ordinal) ? eftPath : Source + eftPath, duration, position, rotation, Vector3.One);

    /// <param name="pData">A cell and seconds: "(4,7)#1.5".</param>
    [KXRPCLong]
    public void DoShowSkillRange(int tId, string pData)
    {
        var fields = pData.Split('#', StringSplitOptions.TrimEntries);
        if (BattleBoxHelperClient.I.GetCell(BattleVectorUtility.ToVec2(fields[0])) is not { } cell)
            return;
        Show(RangeTag, float.Parse(fields[1], CultureInfo.InvariantCulture), cell.Position + Vector3.Up * 0.15f, Quaternion.Identity, new(0.443f, 0, 0.443f))
            .CatchAndLog();
    }

    /// <summary>Lasts until <see cref="FinishBulletTime"/>.</summary>
    [KXRPCLong]
    public void DoBulletTime(int brId, List<int>? trIds, float duration)
    {
        // Without a living caster nothing is frozen or dimmed.
        if (View(brId) is null)
            return;
        BattleClock.Instance.IsFrozen = true;
        Highlight([brId, .. trIds ?? []], HighlightedQueue);
        Darken(Shaded, [brId, .. trIds ?? []]);
        // If the camera or the prefab is missing, the clock stays frozen all the same, just
        // without the shade.
        if (Camera.Main is { } camera && World.Assets.Get<SceneObject>(BulletTimeScreen) is { } template)
        {
            // As a child of the camera the shade follows its moves, one unit in front of it.
            var shade = template.Instantiate(camera.Transform);
            shade.Transform.LocalPosition = new(0, 0, 1);
            shade.Transform.LocalRotation = Quaternion.FromEuler(new(-90, 0, 0));
        }
    }

    /// <summary>Ends it even when whoever began it is gone: nothing would move again.</summary>
    [KXRPCLong]
    public void FinishBulletTime(int brId, List<int>? trIds)
    {
        BattleClock.Instance.IsFrozen = false;
        Highlight([brId, .. trIds ?? []], UsualQueue);
        // With nobody excepted, all bars and the numbers return to full brightness.
        Darken(1, []);
        // All shades below the camera go, also when bullet time was begun more than once.
        foreach (var shade in Camera.Main?.Owner.AllBelow<BattleBulletTimeScreen>() ?? [])
            shade.Owner.Destroy();
    }

    /// <param name="pData">The sound's key, and perhaps '#' and more.</param>
    [KXRPCLong]
    public void DoPlaySoundEffect(int brId, string pData)
    {
        // "hit#2" plays "hit". PlaySound ignores a missing clip, and a clip that began less than
        // 0.05 seconds ago.
        if (View(brId) is { } view && pData.Split('#')[0].Trim() is { Length: > 0 } key)
            view.PlaySound(World.Assets.Get<AudioClip>(key));
    }

    private async Task Show(string key, float seconds, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (World.Assets.Get<SceneObject>(key) is not { } template)
            return;
        var thing = PooledCopies.Take(template, position, rotation);
        thing.Transform.LocalScale = scale;
        await Frame.Wait(seconds);
        PooledCopies.Return(thing);
    }

    /// <summary>What hits somebody is seen where he is seen.</summary>
    private Vector3 AsideAt(Vector3 place)
    {
        // The first value is also the reach: roles 0.3 or more away don't count. With roles at
        // 0.25 and 0.1 the second one's Aside is returned, whatever their order; with none in
        // reach, zero. Height is left out of the distance.
        var (nearest, aside) = (0.3f, Vector3.Zero);
        foreach (var view in RoleViewDic.Values)
            if (!view.IsGone() && view.RoleInfo is { } role && Vector2.Distance(role.Position, new(place.x, place.z)) is var distance && distance < nearest)
                (nearest, aside) = (distance, view.Aside);
        return aside;
    }

    /// <summary>The numbers, and the status bars of all others.</summary>
    private void Darken(float brightness, int[] but)
    {
        m_TextDamageManager.Owner.GetOrAdd<CanvasGroup>().Alpha = brightness;
        foreach (var view in RoleViewDic.Values)
            if (!view.IsGone() && !but.Contains(view.Uid))
                view.m_RoleStatBar.Alive()?.Owner.GetOrAdd<CanvasGroup>().Alpha = brightness;
    }

    private void Highlight(int[] roles, int queue)
    {
        // Roles without a living view are passed over.
        foreach (var role in roles)
            foreach (var part in View(role)?.Owner.AllBelow<Drawable>() ?? [])
                part.Material.Queue = queue;
    }
}
