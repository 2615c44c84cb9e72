/*
 * Saves a card as Key and Count and takes all that is shown of it from the static row. The row is
 * either handed to the constructor or found at the first read and then kept.
 */
namespace RV58.Server.Shared;

/// <summary>Copies of a card.</summary>
public sealed partial class GamecardInstance(SPojoDomain domain) : SaveablePojo(domain)
{
    /// <summary>Shown in place of one whose row is gone.</summary>
    private const string Broken = "已损坏卡牌";

    private Gamecard? row;

    /// <summary>A new one of this kind.</summary>
    public GamecardInstance(SPojoDomain domain, Gamecard row) : this(domain)
    {
        this.row = row;
        Key = row.key!;
        // One copy unless the creator sets Count afterwards, as an object initializer does.
        Count = 1;
    }

    public string Key { get => Get(nameof(Key), ""); set => Save(nameof(Key), value); }
    public int Count { get => Get(nameof(Count), 0); set => Save(nameof(Count), value); }

    /// <summary>
    /// Falls back from Key to Broken, and to null if neither has a row; type is then 0 and the
    /// texts are null.
    /// </summary>
    [SPojoIgnore] public Gamecard? Gamecard => row ??= RV58.Bean.Gamecard.GetCard(Key) ?? RV58.Bean.Gamecard.GetCard(Broken);

    [SPojoIgnore] public string? showname => Gamecard?.showname;
    [SPojoIgnore] public string? desc => Gamecard?.desc;
    [SPojoIgnore] public int type => Gamecard?.type ?? 0;
    [SPojoIgnore] public string? quality => Gamecard?.quality;
    [SPojoIgnore] public string? painting => Gamecard?.painting;
    [SPojoIgnore] public string? vfx => Gamecard?.vfx;
    [SPojoIgnore] public string? tags => Gamecard?.tags;
}
