namespace GameHost.Hosting;

/// <summary>People of the valley talk where everybody hears it, so that somebody who plays alone isn't.</summary>
public sealed class Gossip(Host host)
{
    private const int SecondsBetweenLines = 45;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Gossip");

    private readonly Queue<GossipLine> saidLast = [];
    private GossipLine? answer;

    /// <summary>How far a player has come who understands what is talked about.</summary>
    private int area;

    public async Task Go(CancellationToken cancel)
    {
        using var timer = new PeriodicTimer(TimeSpan.FromSeconds(SecondsBetweenLines));
        try
        {
            while (await timer.WaitForNextTickAsync(cancel).ConfigureAwait(false))
            {
                try
                {
                    await Say().ConfigureAwait(false);
                }
                catch (Exception e) when (e is not OperationCanceledException)
                {
                    logger.Error(e, "闲话没能说出口");
                }
            }
        }
        catch (OperationCanceledException)
        {
        }
    }

    /// <summary>One line. It reaches those who have come far enough to understand it.</summary>
    public async Task Say()
    {
        if (host.Sessions.Online.Count == 0 || (answer ?? Choose()) is not { } line)
            return;
        if (line != answer)
            area = line.area;
        answer = line.answer;

        var head = host.Content.Rivals.Find(rival => rival.name == line.name)?.head;
        var message = new SMsg_Chat { Type = ChatMsgType.World, Msg = $"0#{line.name}#{head}#{line.text}" };
        using var turn = await Turn.Begin(host, null).ConfigureAwait(false);
        foreach (var uid in host.Sessions.Online)
        {
            if (host.Players.Find(uid)?.Data.InfiniteAreaIndex >= area)
                Pushes.SendTo(uid, "ChatDownFromServer", message);
        }
        turn.Commit(-1, nameof(Gossip), null);
    }

    /// <summary>None that was heard lately.</summary>
    private GossipLine? Choose()
    {
        var lines = host.Content.Gossip.Except(saidLast).ToList();
        if (lines.Count == 0)
            return null;
        var line = lines[Random.Shared.Next(lines.Count)];
        saidLast.Enqueue(line);
        if (saidLast.Count > host.Content.Gossip.Count / 2)
            saidLast.Dequeue();
        return line;
    }
}
