/*
 * Draws up to four random heroes and up to four skill cards from the card table for a player.
 */
namespace BattleTool;

internal static class Teams
{
    private const int Size = 4;

    /// <summary>Of the heroes and cards that players can have.</summary>
    public static ClientTeamInfo Draw(int id, int seed)
    {
        // With seed 3, ids 0 and 1 start from 6 and 7, so they don't share a sequence.
        var random = new Random(seed * 2 + id);
        return TeamText.Make(id, TeamText.UsualLevel, Some(GameCardType.HERO), Some(GameCardType.SKILL));

        IEnumerable<string> Some(GameCardType type)
        {
            var keys = ConfigTable.GetAll<Gamecard>().Where(card => card.Type == type).Select(card => card.key!).ToArray();
            random.Shuffle(keys);
            return keys.Take(Size);
        }
    }
}
