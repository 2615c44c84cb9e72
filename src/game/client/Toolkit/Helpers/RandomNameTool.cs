/*
 * Joins random parts from a text asset whose lines hold, comma-separated, family names, male and
 * female given names.
 */
namespace Ruvo2.Middleware;

/// <summary>Invents names: a family's and a given one.</summary>
public sealed class RandomNameTool
{
    private readonly Random r = new();
    private readonly string[] first, lastMale, lastFemale;

    public RandomNameTool()
    {
        var lines = World.Current.Assets.Get<TextAsset>(ConStr.NamesPath)?.Text.Split('\n') ?? [];
        (first, lastMale, lastFemale) = (Parts(0), Parts(1), Parts(2));

        // Trim drops a carriage return left by the split; a missing line gives one empty part, so
        // GetItems still has a choice.
        string[] Parts(int line) => line < lines.Length ? lines[line].Trim().Split(',') : [""];
    }

    public string NextMale() => r.GetItems(first, 1)[0] + r.GetItems(lastMale, 1)[0];
    public string NextFemale() => r.GetItems(first, 1)[0] + r.GetItems(lastFemale, 1)[0];
    public string Next() => r.Next(2) == 0 ? NextMale() : NextFemale();
}
