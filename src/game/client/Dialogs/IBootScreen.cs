namespace QinglanValley;

/// <summary>Brings the game's files up to date, and raises <see cref="FinishHotPatching"/> at the end.</summary>
public interface IBootScreen
{
    static int FinishHotPatching { get; } = StringId.StringToHash(nameof(FinishHotPatching));

    void Load();
}
