namespace Engine;

/// <summary>What other threads do for a load. Several loads may wait for the same.</summary>
internal sealed class Preparation
{
    /// <param name="work">Tells how far it got, 0 to 1.</param>
    public Preparation(Action<Action<float>> work) => Work = Task.Run(() =>
    {
        try
        {
            work(part => Progress = part);
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e);
        }
    });

    public Task Work { get; }
    public float Progress { get; private set; }
}
