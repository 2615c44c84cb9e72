/*
 * Plays skill timelines on the figure and hangs timed buff effects on its model. ShowBuffEffect
 * takes a pooled copy for a new key and only extends the time of a known one, so a key has one
 * entry. PassBuffTime counts the seconds down and gives back what has run out.
 */
using K7.BattleSystem;

namespace K7.BattleGUI;

// What he does, and what clings to him.
public sealed partial class BattleRoleView
{
    private readonly List<(string Key, SceneObject Effect, float Left)> _showingBuffEffects = [];

    /// <summary>Plays a skill on his body. Nothing happens when there is no such timeline.</summary>
    /// <param name="isUnscaledTime">In bullet time, when nothing else moves.</param>
    public void PlayTimeline(string? timeline, bool isUnscaledTime)
    {
        if (!string.IsNullOrEmpty(timeline) && World.Assets.Get<Timeline>($"{BattleViewCachePool.Skills}{timeline}.playable") is { } motion)
            TimelineTools.Play(m_TimelordMixer, motion, 0.1f, 0.3f, isUnscaledTime, m_Animator.Owner);
    }

    public void StopTimeline() => TimelineTools.StopAll(m_TimelordMixer);

    /// <summary>One that is shown already lasts longer, never shorter.</summary>
    public void ShowBuffEffect(string buffKey, float duration)
    {
        var known = Shown(buffKey);
        if (known >= 0)
        {
            var shown = _showingBuffEffects[known];
            // With 5 seconds left, a new 3 changes nothing; a new 8 makes it 8.
            _showingBuffEffects[known] = shown with { Left = Math.Max(shown.Left, duration) };
        }
        else if (BattleAssetLoader.Get<BuffAsset>(buffKey)?.EffectPath is { Length: > 0 } path && World.Assets.Get<SceneObject>(path) is { } template)
            _showingBuffEffects.Add((buffKey, PooledCopies.Take(template, m_RoleModel.Transform), duration));
    }

    public void RemoveBuffEffect(string buffKey)
    {
        var known = Shown(buffKey);
        if (known < 0)
            return;
        // The copy goes back first, since after RemoveAt this index no longer leads to it.
        PooledCopies.Return(_showingBuffEffects[known].Effect);
        _showingBuffEffects.RemoveAt(known);
    }

    private int Shown(string buffKey)
    {
        // Runs from the end and falls to -1 when the key is absent.
        var at = _showingBuffEffects.Count - 1;
        while (at >= 0 && _showingBuffEffects[at].Key != buffKey)
            at--;
        return at;
    }

    private void PassBuffTime(float seconds)
    {
        // Backwards, because RemoveBuffEffect takes out the current entry and shifts only those
        // already visited.
        for (var i = _showingBuffEffects.Count; --i >= 0;)
        {
            var buff = _showingBuffEffects[i];
            _showingBuffEffects[i] = buff with { Left = buff.Left - seconds };
            // buff still holds the old time: 0.5 left with 0.5 passing ends it now.
            if (buff.Left <= seconds)
                RemoveBuffEffect(buff.Key);
        }
    }
}
