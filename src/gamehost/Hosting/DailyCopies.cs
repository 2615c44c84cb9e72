namespace GameHost.Hosting;

/// <summary>Each day's copy of all players. It is made anew while they play and when the host ends, so the first day has one, too.</summary>
public sealed class DailyCopies(Host host)
{
    /// <summary>Who plays for the first time has none yet.</summary>
    private static readonly TimeSpan first = TimeSpan.FromMinutes(1), pause = TimeSpan.FromMinutes(15);

    private static readonly IKXLogger logger = KXLogManager.GetLogger("DailyCopies");

    public async Task Go(CancellationToken end)
    {
        for (var wait = first; !end.IsCancellationRequested; wait = await Copy().ConfigureAwait(false) ? pause : first)
            await Task.Delay(wait, end).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
    }

    /// <returns>False while there is nobody to keep.</returns>
    private async Task<bool> Copy()
    {
        await host.Gate.WaitAsync().ConfigureAwait(false);
        try
        {
            return host.Database.Copy(host.Today);
        }
        catch (Exception e)
        {
            logger.Error(e, "今天的副本无法保存");
            return true;
        }
        finally
        {
            host.Gate.Release();
        }
    }
}
