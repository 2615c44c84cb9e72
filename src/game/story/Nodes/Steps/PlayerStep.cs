/*
 * Makes another player the current one in the scene's config; without a config it logs and lets
 * the graph go on, while a missing player throws.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>From now on the player is somebody else.</summary>
public abstract class PlayerStep : K7SimpleNode
{
    public bool m_HideCurrentPlayer;

    private protected abstract K7ScenePlayer? Player { get; }

    protected internal override Task DoExecute()
    {
        if (World.Current.Scenes.First<K7GameSceneConfig>() is not { } config)
        {
            Mini.Error("找不到K7GameSceneConfig，无法调用K7NodeSetPlayer");
            return Task.CompletedTask;
        }
        var (before, next) = (config.m_Player, Player.Alive() ?? throw new InvalidOperationException("Nobody is there to be the player"));
        config.DoSetPlayer(next);
        // Skipped when the player stays the same, or hiding the former one would hide the new one
        // too.
        if (!before.IsGone() && before != next)
            before.Owner.Active = !m_HideCurrentPlayer;
        return Task.CompletedTask;
    }
}
