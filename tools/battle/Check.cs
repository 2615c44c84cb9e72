/*
 * Writes the problems that BattleContentCheck finds to standard error; 1 if there are any,
 * otherwise 0.
 */
namespace BattleTool;

/// <summary>Tells authors what is wrong.</summary>
internal static class Check
{
    public static int Tell()
    {
        var problems = BattleContentCheck.FindProblems();
        problems.ForEach(Console.Error.WriteLine);
        return problems.Count == 0 ? 0 : 1;
    }
}
