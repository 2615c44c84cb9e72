namespace KXFrameWork.SPojo.Tests;

/// <summary>Changes a sect in every way that there is.</summary>
/// <remarks>
/// When both sides write, nobody comes back whom the sect has lost: he would bring along what only one side knows of.
/// </remarks>
internal sealed class RandomEdits
{
    private readonly Sect sect;
    private readonly Random random;
    private readonly Dictionary<string, Action> edits;
    private List<Disciple> people = [];

    public RandomEdits(Sect sect, Random random)
    {
        (this.sect, this.random) = (sect, random);
        edits = new()
        {
            ["text"] = () => sect.Name = Text,
            ["int"] = () => sect.Level = Few,
            ["long"] = () => sect.Wealth = long.MaxValue - Few,
            ["double"] = () => sect.Fame = Few / 3.0,
            ["float"] = () => sect.Luck = Few / 3f,
            ["enumeration"] = () => sect.Weather = (Weather)random.Next(3),
            ["time"] = () => sect.Founded = new DateTime(2000 + Few, 1, 2, 3, 4, 5, DateTimeKind.Utc),
            ["vector"] = () => sect.Place = new(Few, -Few / 7f, 1e-9f),
            ["whole vector"] = () => sect.Cell = new(Few, -Few),
            ["colour"] = () => sect.Colour = new(Few / 9f, 0, 1, 0.5f),
            ["private"] = () => _ = sect.Domain.FullControl && (sect.Secret = Few) > 0,

            ["object of an abstract family"] = () => (sect.Guard = new Tiger(sect.Domain)).Bites!.Add(Few),
            ["needs full control"] = () => _ = sect.Domain.FullControl && (Somebody.Merit = Few) > 0,
            ["object"] = () => sect.Master = Somebody,
            ["no object"] = () => sect.Master = null,
            ["object of an object"] = () => Somebody.Teacher = Somebody,
            ["value of an object"] = () => Somebody.Strength = Few,
            ["all of an object"] = () => Somebody.Clear(),
            ["temporary object"] = () => (sect.Master = new Disciple(sect.Domain)).NoPersistent(),

            ["list of objects, add"] = () => sect.Disciples.Add(Somebody),
            ["list of objects, insert"] = () => sect.Disciples.Insert(0, Somebody),
            ["list of objects, remove"] = () => At(sect.Disciples, sect.Disciples.RemoveAt),
            ["list of objects, replace"] = () => At(sect.Disciples, i => sect.Disciples[i] = Somebody),
            ["list of objects, turn round"] = () => sect.Disciples.Reverse(),
            ["list of objects, sort"] = () => sect.Disciples.SortBy(static one => one.Strength),
            ["list of objects, new"] = () => sect.Disciples = new SList<Disciple>().AddG(Somebody, Somebody),
            ["list of objects, none"] = () => sect.Disciples = null!,
            ["object moves within a list"] = () => At(sect.Disciples, i =>
            {
                var one = sect.Disciples[i];
                sect.Disciples.RemoveAt(i);
                sect.Disciples.Insert(random.Next(sect.Disciples.Count + 1), one);
            }),
            ["object moves to another's list"] = () => At(sect.Disciples, i =>
            {
                Somebody.Friends.Add(sect.Disciples[i]);
                sect.Disciples.RemoveAt(i);
            }),
            ["list of an object"] = () => Somebody.Friends.Clear(),

            ["longs"] = () => sect.Scores.Add(long.MaxValue - Few),
            ["longs, clear"] = () => sect.Scores.Clear(),
            ["ints"] = () => sect.Ranks.InsertRange(0, [Few, Few]),
            ["ints, remove"] = () => sect.Ranks.RemoveAll(one => one == Few),
            ["floats"] = () => sect.Odds.Add(Few / 7f),
            ["doubles"] = () => sect.Prices.Add(Few / 7.0),
            ["doubles, one of them"] = () => At(sect.Prices, i => sect.Prices[i] = Few),
            ["texts"] = () => sect.Rules.Add(Text ?? ""),
            ["texts, remove"] = () => At(sect.Rules, sect.Rules.RemoveAt),

            ["dictionary of ints"] = () => sect.Stock["货" + Few] = Few,
            ["dictionary of ints, remove"] = () => sect.Stock.Remove("货" + Few),
            ["dictionary of ints, ask"] = () => _ = sect.Stock["货" + Few],
            ["second dictionary of ints"] = () => sect.Prizes["奖" + Few] = Few,
            ["dictionary of longs"] = () => sect.Debts["债" + Few] = long.MinValue + Few,
            ["dictionary of floats"] = () => sect.Rates["率" + Few] = Few / 9f,
            ["dictionary of doubles"] = () => sect.Sums["和" + Few] = Few / 9.0,
            ["dictionary of doubles, clear"] = () => sect.Sums.Clear(),
            ["dictionary of texts"] = () => sect.Notes["记" + Few] = Text,
            ["dictionary of objects"] = () => sect.Seats["座" + Few] = Somebody,
            ["dictionary of objects, remove"] = () => sect.Seats.Remove("座" + Few),
            ["object moves within a dictionary"] = () =>
            {
                (sect.Seats["座1"], sect.Seats["座2"]) = (sect.Seats["座2"], sect.Seats["座1"]);
            },

            ["extra int"] = () => sect.IncIntEx("数" + Few, Few),
            ["extra float"] = () => sect.SetFloatEx("数" + Few, Few / 7f),
            ["extra text"] = () => sect.SetStringEx("数" + Few, Text),
            ["extra, remove"] = () => sect.RemoveEx("数" + Few),
            ["extra ints, all"] = () => sect.__ExtraIntMembers = null,
        };
        NeverDone = [.. edits.Keys];
    }

    public HashSet<string> NeverDone { get; }

    private int Few => random.Next(5);
    private string? Text => random.Next(3) == 0 ? null : "弟子\"" + Few;

    /// <summary>One who is there already, though nobody may refer to him any more, or a new one.</summary>
    private Disciple Somebody
    {
        get
        {
            if (sect.Domain.EnableConflictCheck)
                people = [.. sect.EnumAllSaveables(ignoreNoPersistent: true).OfType<Disciple>()];
            if (people.Count > 0 && random.Next(4) > 0)
                return people[random.Next(people.Count)];
            people.Add(random.Next(2) == 0 ? new Disciple(sect.Domain) : new Elder(sect.Domain));
            return people[^1];
        }
    }

    public void Do(int count)
    {
        while (--count >= 0)
        {
            var (name, edit) = edits.ElementAt(random.Next(edits.Count));
            edit();
            NeverDone.Remove(name);
        }
    }

    private void At<T>(SList<T> list, Action<int> edit)
    {
        if (list.Count > 0)
            edit(random.Next(list.Count));
    }
}
