using K7.BattleSystem;

namespace K7.BattleGUI;

// What he does, and what clings to him.
public sealed partial class BattleRoleView
{
    private readonly Dictionary<string, SceneObject> buffEffects = [];

    /// <summary>Plays a skill on his body. Nothing happens when there is no such timeline.</summary>
    /// <param name="isUnscaledTime">In bullet time, when nothing else moves.</param>
    public void PlayTimeline(string? timeline, bool isUnscaledTime)
    {
        if (!string.IsNullOrEmpty(timeline) && World.Assets.Get<Timeline>($"{BattleViewCachePool.Skills}{timeline}.playable") is { } motion)
            TimelineTools.Play(m_TimelordMixer, motion, 0.1f, 0.3f, isUnscaledTime, m_Animator.Owner);
    }

    public void StopTimeline() => TimelineTools.StopAll(m_TimelordMixer);

    /// <summary>Lasts until the battle says that the buff is gone: only the battle knows when its time passes.</summary>
    public void ShowBuffEffect(string buffKey)
    {
        if (!buffEffects.ContainsKey(buffKey) && BattleAssetLoader.Get<BuffAsset>(buffKey)?.EffectPath is { Length: > 0 } path
            && World.Assets.Get<SceneObject>(path) is { } template)
            buffEffects.Add(buffKey, PooledCopies.Take(template, m_RoleModel.Transform));
    }

    public void RemoveBuffEffect(string buffKey)
    {
        if (buffEffects.Remove(buffKey, out var effect))
            PooledCopies.Return(effect);
    }
}
