/*
 * Keeps the state of two players who pick heroes and skills in turns, and the turn order itself.
 * Init loads the cards to choose from, both teams and empty picks; the caller sets the player
 * numbers, the names and Step. Step counts from 0 and is the place of the current turn in
 * config.BanPickTurn, which GetBpUID reads. Ask IsBPFinish before GetBpUID, since nothing here
 * moves Step or checks its range.
 */
namespace RV58.Server.Shared;

/// <summary>Two players who choose their cards in turns.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SPvpBPInfo
{
    public int UID_A { get; set; }
    public int UID_B { get; set; }
    public string? Name_A { get; set; }
    public string? Name_B { get; set; }
    public int Step { get; set; }
    public List<string>? AllHeroes { get; set; }
    public List<string>? AllSkills { get; set; }
    public List<string>? UserA_Heroes { get; set; }
    public List<string>? UserA_Skills { get; set; }
    public List<string>? UserB_Heroes { get; set; }
    public List<string>? UserB_Skills { get; set; }
    /// <summary>
    /// Init gives each picked list four empty places, so its Count stays 4 and GetRealCount tells
    /// how many are taken: ["a", "", "b", ""] gives 2.
    /// </summary>
    public List<string>? UserA_PickedHeroes { get; set; }
    public List<string>? UserA_PickedSkills { get; set; }
    public List<string>? UserB_PickedHeroes { get; set; }
    public List<string>? UserB_PickedSkills { get; set; }
    public string? UserA_PickOrbUUID { get; set; }
    public string? UserB_PickOrbUUID { get; set; }
    public string? LastCard { get; set; }
    /// <summary>
    /// Must not exceed the length of BanPickTurn, which is 16 by default, too; past the end
    /// GetBpUID would throw.
    /// </summary>
    public int MaxStep { get; set; } = 16;
    public RankConfig config { get; set; } = new();

    /// <param name="txt">Unused.</param>
    public void Init(RoomPlayerInfo playerInfoA, RoomPlayerInfo playerInfoB, string? txt)
    {
        // Both lists hold keys from the whole card table, whatever cards the two players bring.
        AllHeroes = Keys(GameCardType.HERO);
        AllSkills = Keys(GameCardType.SKILL);
        (UserA_Heroes, UserA_Skills) = Team(playerInfoA);
        (UserB_Heroes, UserB_Skills) = Team(playerInfoB);
        (UserA_PickedHeroes, UserA_PickedSkills) = (["", "", "", ""], ["", "", "", ""]);
        (UserB_PickedHeroes, UserB_PickedSkills) = (["", "", "", ""], ["", "", "", ""]);
    }

    /// <summary>
    /// With 16 steps, turns 0 to 15 are played and a Step of 16 is the end.
    /// </summary>
    public bool IsBPFinish() => Step >= MaxStep;

    /// <summary>Places that are taken.</summary>
    public static int GetRealCount(List<string> list) => list.Count(key => !string.IsNullOrEmpty(key));

    /// <summary>Whose turn it is.</summary>
    public int GetBpUID() => config.BanPickTurn[Step] is '2' or '4' ? UID_B : UID_A;

    private static List<string> Keys(GameCardType type) => [.. Gamecard.GetAllCards().Where(card => card.Type == type).Select(card => card.key!)];

    /// <summary>
    /// Needs player.Data; a player without a team throws here.
    /// </summary>
    private static (List<string>, List<string>) Team(RoomPlayerInfo player) =>
        ([.. player.Data!.Roles.Select(role => role.RoleKey!)], [.. player.Data.Cards.Select(card => card.CardKey!)]);
}

public static class SPvpMatchStep
{
    public const int Chat = 0;
    public const int PICK_USER_A_1 = 1;
    public const int PICK_USER_B_1 = 2;
}

/// <summary>Whose turn is when, while two players choose their cards.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RankConfig
{
    /// <summary>
    /// One digit for each step, 3 for A and 4 for B: A picks once, B twice, then A three times, and
    /// so on. Each side has eight turns, as many as its four hero and four skill places.
    /// </summary>
    public string BanPickTurn { get; set; } = "3443334443334443";
    public int ExpireTime { get; set; } = 30;
}

/// <summary>The digits of a turn order.</summary>
public static class BanPickTurnCode
{
    /// <summary>
    /// The turn order holds these digits as characters, so compare with '3', not 3. GetBpUID gives
    /// the turn to B for 2 and 4, and to A for any other digit.
    /// </summary>
    public const int IDLE = 0;
    public const int BAN_USERA = 1;
    public const int BAN_USERB = 2;
    public const int PICK_USERA = 3;
    public const int PICK_USERB = 4;
    public const int BP_FINISH = 5;
}
