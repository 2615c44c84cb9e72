namespace GameHost.Rooms;

/// <summary>What a player can ask of the room in which he chooses his cards.</summary>
[KXService(noGlobal: true)]
internal sealed class SPvpMatchServerAgent(PickRoom room)
{
    [KXRPCLong]
    public void DoChangeReady() => room.Ask(room.ChangeReady);

    [KXRPCLong]
    public void DoBeginBP() => room.Ask(room.Begin);

    [KXRPCLong]
    public void PickCard(string card) => room.Ask(() => room.Take(card));

    [KXRPCLong]
    public void PickOrb(string uuid) => room.Ask(() => room.TakeOrb(uuid));

    [KXRPCLong]
    public void DoChat(string msg) => room.Ask(() => room.Say(msg));

    [KXRPCLong]
    public void DoQuit() => room.Ask(room.Close);
}
