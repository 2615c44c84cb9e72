namespace Scripts.GameMap.EventsGraph;

/// <summary>Nothing happens for a moment.</summary>
public sealed class K7NodeHold : K7SimpleNode
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger(nameof(K7NodeHold));

    /// <summary>Seconds of the game, up to 5.</summary>
    public double m_WaitTime = 0.25;

    protected internal override Task DoExecute() => Staging.Hold((float)m_WaitTime, logger);
}
