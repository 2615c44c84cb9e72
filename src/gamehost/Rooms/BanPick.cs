namespace GameHost.Rooms;

/// <summary>
/// Two players choose four heroes and four skills each, in turns. If both have enough cards, each first bans one for both.
/// </summary>
internal sealed class BanPick
{
    private const string Bans = "12";
    private const int Slots = 4;

    private readonly List<string> banned = [];
    private readonly RoomPlayerInfo a, b;

    public BanPick(RoomPlayerInfo a, RoomPlayerInfo b)
    {
        (this.a, this.b) = (a, b);
        var picks = new RankConfig();
        Info = new()
        {
            UID_A = a.Uid, UID_B = b.Uid, Name_A = a.Name, Name_B = b.Name,
            config = new() { BanPickTurn = Bans + picks.BanPickTurn }, MaxStep = Bans.Length + picks.BanPickTurn.Length,
        };
        Info.Init(a, b, null);
        Offer();
    }

    /// <summary>As both players see it.</summary>
    public SPvpBPInfo Info { get; }

    public bool IsOver => Info.IsBPFinish();

    /// <summary>Whose turn it is.</summary>
    public int Uid => Info.GetBpUID();

    /// <summary>What somebody could take now. It may have been picked already.</summary>
    public IEnumerable<string> Offered(int uid) => uid == a.Uid ? Info.UserA_Heroes!.Concat(Info.UserA_Skills!) : Info.UserB_Heroes!.Concat(Info.UserB_Skills!);

    public List<string> Heroes(int uid) => uid == a.Uid ? Info.UserA_PickedHeroes! : Info.UserB_PickedHeroes!;
    public List<string> Skills(int uid) => uid == a.Uid ? Info.UserA_PickedSkills! : Info.UserB_PickedSkills!;

    /// <summary>False when it isn't his turn, or the card not to be had.</summary>
    public bool Take(int uid, string card)
    {
        if (IsOver || uid != Uid || !Offered(uid).Contains(card))
            return false;
        if (IsBan)
            banned.Add(card);
        else
        {
            var picked = IsHero(card) ? Heroes(uid) : Skills(uid);
            if (picked.Contains(card))
                return false;
            picked[picked.IndexOf("")] = card;
        }
        Info.LastCard = card;
        Info.Step++;
        Offer();
        return true;
    }

    /// <summary>The next card is taken from both.</summary>
    public bool IsBan => !IsOver && Info.config.BanPickTurn[Info.Step] is '1' or '2';

    private static bool IsHero(string card) => Gamecard.GetCard(card)?.Type == GameCardType.HERO;

    private void Offer()
    {
        (Info.UserA_Heroes, Info.UserA_Skills) = (Left(a, heroes: true), Left(a, heroes: false));
        (Info.UserB_Heroes, Info.UserB_Skills) = (Left(b, heroes: true), Left(b, heroes: false));
        if (IsBan && !Offered(Uid).Any())
        {
            Info.Step++;
            Offer();
        }
    }

    private List<string> Left(RoomPlayerInfo player, bool heroes)
    {
        var cards = Cards(player, heroes);
        if (IsBan)
            return [.. cards.Where(card => IsSpare(a, card) && IsSpare(b, card))];
        var picked = heroes ? Heroes(player.Uid) : Skills(player.Uid);
        return picked.Contains("") ? [.. cards] : [];

        bool IsSpare(RoomPlayerInfo owner, string card) => Cards(owner, heroes).Count(other => other != card) >= Slots;
    }

    private IEnumerable<string> Cards(RoomPlayerInfo player, bool heroes) =>
        (heroes ? player.Data!.Roles.Select(role => role.RoleKey!) : player.Data!.Cards.Select(card => card.CardKey!)).Except(banned);
}
