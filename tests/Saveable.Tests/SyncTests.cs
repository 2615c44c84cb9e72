/*
 * Lets two domains exchange differences and checks after each exchange that both hold the same.
 * RandomEdits makes the changes from a seeded Random, so a failure can be repeated with its seed.
 * The usual path is edit, GenerateSubmitStr on one side, DiffUpdate on the other, then a
 * comparison of sorted saves. The other tests pin down single situations, such as ids made on both
 * sides, references that come before their object and remembered lists.
 */
namespace SaveableTests;

/// <summary>Two sides stay equal through differences alone.</summary>
[Collection(nameof(Alone))]
public sealed class SyncTests : IDisposable
{
    /// <summary>
    /// The switch is static and would outlive the test. xUnit disposes the instance after each
    /// case, also after a failed one.
    /// </summary>
    public void Dispose() => SPojoConfig.DisableArrayBased = false;

    /// <summary>
    /// Seed 7 comes twice, so that both kinds of store meet the same sequence of random numbers.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(2024)]
    [InlineData(7, true)]
    public void Random_edits_arrive(int seed, bool oldStores = false)
    {
        // Has to be set before the domains are made, so that their objects use the chosen store
        // from the beginning.
        SPojoConfig.DisableArrayBased = oldStores;
        var random = new Random(seed);
        var (server, client) = Domains.Pair();
        var edits = new RandomEdits(server, random);
        for (var round = 0; round < 600; round++)
        {
            // Makes 0 to 5 edits. With none, the difference is empty and must do no harm either.
            edits.Do(random.Next(6));
            // What is empty now has to arrive, too.
            client.DiffUpdate(server.GenerateSubmitStr());
            Assert.Empty(client.LastWarnings);
            // Happens in rounds 50, 150 and so on. The new client gets the whole public state, so
            // the server's list of changes can be forgotten afterwards.
            if (round % 100 == 50)
            {
                // A player who comes back has only what can be reached by then.
                client = Domains.Client();
                client.LoadRoot(server.SaveStrPublic());
                server.ClearSubmit();
            }
            else if (round % 100 == 80)
                Assert.False(client.FullUpdate(server.SaveStrPublic()));
            // SavePublic leaves out Secret, which the client may not have.
            Assert.Equal(Sorted(server.SavePublic()), Sorted(client.Root!.Save()));
            // The texts would be the same if both lost digits.
            if (client.Root.Has(nameof(Sect.Odds)) && client.Root.Has(nameof(Sect.Prices)))
                Assert.Equal((server.Odds.ToArray(), server.Prices.ToArray()), (client.Root.Odds.ToArray(), client.Root.Prices.ToArray()), Same);
        }
        // 600 rounds with 2.5 edits on average are about 1500, for 56 kinds of edit. A kind that
        // never ran would leave a gap in the test without anybody noticing.
        Assert.Empty(edits.NeverDone);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(44)]
    public void Both_sides_edit_in_turns(int seed)
    {
        var random = new Random(seed);
        var server = SPojoDomain<Sect>.CreateTowWayServer(Domains.Context, "S");
        var client = SPojoDomain<Sect>.CreateTwoWayClient(Domains.Context, "C");
        client.LoadRoot(server.CreateRoot().SaveStrPublic());
        // Making and loading the root counts as change. Both sides start clean, so the first
        // difference holds just the first edits.
        server.ClearSubmit();
        client.ClearSubmit();
        var (serverEdits, clientEdits) = (new RandomEdits(server.Root!, random), new RandomEdits(client.Root!, random));
        for (var round = 0; round < 300; round++)
        {
            // Each side edits after it has taken the other's difference. If both edited before the
            // exchange, the same attribute could change twice and the conflict check would throw.
            serverEdits.Do(random.Next(4));
            client.DiffUpdate(server.GenerateSubmitStr());
            clientEdits.Do(random.Next(4));
            server.DiffUpdate(client.GenerateSubmitStr());
            Assert.Equal(Sorted(server.Root!.SavePublic()), Sorted(client.Root!.Save()));
        }
    }

    [Fact]
    public void Both_sides_make_somebody_at_the_same_time()
    {
        var server = SPojoDomain<Sect>.CreateTowWayServer(Domains.Context, "S");
        var client = SPojoDomain<Sect>.CreateTwoWayClient(Domains.Context, "C");
        client.LoadRoot(server.CreateRoot().SaveStrPublic());
        server.ClearSubmit();
        client.ClearSubmit();
        for (var round = 0; round < 2; round++)
        {
            server.Root!.Master = new(server) { Strength = 1 };
            client.Root!.Guard = new Tiger(client);
            client.Root.Disciples.Add(new(client) { Strength = 2 });
            // Both differences are made before either is applied, so neither side knows which ids
            // the other has just used. The new objects must not be mixed up. The attributes differ
            // on purpose, as the same one would be a conflict.
            var (fromServer, fromClient) = (server.GenerateSubmitStr(), client.GenerateSubmitStr());
            client.DiffUpdate(fromServer);
            server.DiffUpdate(fromClient);
            // One disciple is added per round, so the index is the round. The second round shows
            // that ids still work after the first exchange.
            foreach (var sect in (Sect[])[server.Root, client.Root])
                Assert.Equal((1, 2), (sect.Master!.Strength, sect.Disciples[round].Strength));
        }
    }

    [Fact]
    public void A_domain_without_a_root_takes_no_difference()
    {
        var (server, client) = Domains.Pair();
        server.Level = 7;
        client.Reset();
        // Without a root there is nothing to compare with. The difference is refused with false,
        // not an exception, and a full load helps afterwards.
        Assert.False(client.DiffUpdate(server.GenerateSubmitStr()));
        Assert.Null(client.Root);
        Assert.NotNull(client.LoadRoot(server.SaveStrPublic()));
        Assert.Equal(7, client.Root!.Level);
    }

    [Fact]
    public void Whoever_waits_for_a_change_hears_of_it_whatever_others_do()
    {
        var (server, client) = Domains.Pair();
        var levels = new List<int>();
        // Three listeners throw at different moments of the update. The fourth, for Level, must
        // still hear of 13, once, and the update must succeed.
        client.BeforeChangedCallback += static _ => throw new InvalidOperationException();
        client.OnSomethingChanged += static _ => throw new InvalidOperationException();
        client.AfterChangedCallback += static () => throw new InvalidOperationException();
        client.Root!.RegisterChangedEvent(nameof(Sect.Level), (_, _, value) => levels.Add((int)value!));
        server.Level = 13;
        Assert.True(client.DiffUpdate(server.GenerateSubmitStr()));
        Assert.Equal([13], levels);
    }

    /// <summary>What the client makes by looking at it takes the place of nothing that the server makes.</summary>
    [Fact]
    public void A_client_looks_before_there_is_anything()
    {
        var (server, client) = Domains.Pair();
        // The question makes a dictionary on the client that the server knows nothing of. The
        // server's first one, Prizes, could then arrive with the same id and must not end up in
        // Stock.
        Assert.Equal(0, client.Root!.Stock["米"]);
        client.Root.Save();
        server.Prizes["米"] = 5;
        client.DiffUpdate(server.GenerateSubmitStr());
        Assert.Equal(5, client.Root.Prizes["米"]);
        Assert.NotSame(client.Root.Stock, client.Root.Prizes);
        Assert.Equal(0, client.Root.Stock["米"]);
        // Now the server makes its own Stock. The client's has to give way to it, and Prizes must
        // keep its 5.
        server.Stock["米"] = 8;
        client.DiffUpdate(server.GenerateSubmitStr());
        Assert.Equal((8, 5), (client.Root.Stock["米"], client.Root.Prizes["米"]));
    }

    /// <summary>The root of the server's data doesn't keep the highest ids, so a new beginning forgets them.</summary>
    [Fact]
    public void Nobody_inherits_from_one_who_had_his_id()
    {
        var server = SPojoDomain<Tiger>.CreateSkyServer(Domains.Context, "S").CreateRoot();
        var client = SPojoDomain<Tiger>.CreateSkyClient(Domains.Context, "C");
        client.LoadRoot(server.SaveStrPublic());
        var old = Domains.Record("SaveableTests.Disciple:1", ("_id", "1"), ("Name", "旧"), ("Strength", "7"));
        client.DiffUpdate(old);
        // A record with _id is a beginning and no change. The Strength of 7 belonged to the
        // earlier object with this id, so the new one has 0.
        client.DiffUpdate(Domains.Record("SaveableTests.Disciple:1", ("_id", "1"), ("Name", "新")));
        var one = (Disciple)client.PojoStore!.Get(typeof(Disciple), 1)!;
        Assert.Equal(("新", 0), (one.Name, one.Strength));
    }

    [Fact]
    public void Nobody_sends_back_what_he_was_sent()
    {
        var server = SPojoDomain<Sect>.CreateTowWayServer(Domains.Context, "S");
        var client = SPojoDomain<Sect>.CreateTwoWayClient(Domains.Context, "C");
        client.LoadRoot(server.CreateRoot().SaveStrPublic());
        server.ClearSubmit();
        client.ClearSubmit();
        // Merit may be written only with full control. If the client noted what he received as his
        // own change, he would send it back and be refused.
        server.Root!.Master = new(server) { Merit = 3 };
        client.DiffUpdate(server.GenerateSubmitStr());
        Assert.Equal("{}", client.GenerateSubmitStr());
    }

    [Fact]
    public void A_reference_waits_for_whom_it_means()
    {
        var (server, client) = Domains.Pair();
        server.Master = new(server.Domain) { Strength = 4 };
        var alone = new System.Collections.Hashtable();
        // Without depth the difference names Master's id but doesn't bring the disciple. The
        // client has to remember the reference until the next difference brings him, and then
        // nothing is left to send.
        server.GenerateSubmit(alone, depth: false);
        client.DiffUpdate(alone);
        client.DiffUpdate(server.GenerateSubmitStr());
        Assert.Equal(4, client.Root!.Master?.Strength);
        Assert.Equal("{}", server.GenerateSubmitStr());
    }

    [Fact]
    public void A_list_that_was_remembered_gives_way_to_a_new_one()
    {
        var (server, client) = Domains.Pair(static sect => (sect.Guard = new Tiger(sect.Domain)).Bites!.Add(1));
        var guard = client.Root!.Guard!;
        Assert.Equal([1], guard.Bites!);
        // The removal and the new list travel separately. The client's guard still remembers the
        // list with 1 and would show it, or add to it, if the removal didn't clear the memory.
        server.Guard!.Bites = null;
        client.DiffUpdate(server.GenerateSubmitStr());
        server.Guard.Bites!.Add(2);
        client.DiffUpdate(server.GenerateSubmitStr());
        Assert.Equal([2], guard.Bites!);
    }

    /// <summary>
    /// Arrays in a tuple are compared by reference, so the items have to be compared here, to the
    /// last digit.
    /// </summary>
    private static bool Same((float[] Odds, double[] Prices) a, (float[] Odds, double[] Prices) b) =>
        a.Odds.SequenceEqual(b.Odds) && a.Prices.SequenceEqual(b.Prices);

    private static string Sorted(System.Collections.Hashtable save) => QuillJSONV2Facade.ToJsonByV2(save, sort: true);
}

/// <summary>Changes a sect in every way that there is.</summary>
/// <remarks>
/// When both sides write, nobody comes back whom the sect has lost: he would bring along what only one side knows of.
/// </remarks>
internal sealed class RandomEdits
{
    private readonly Sect sect;
    private readonly Random random;
    private readonly Dictionary<string, Action> edits;
    /// <summary>
    /// The ones to choose from. Unless both sides write, people stay here after the sect has lost
    /// them, so that edits can bring them back.
    /// </summary>
    private List<Disciple> people = [];

    public RandomEdits(Sect sect, Random random)
    {
        (this.sect, this.random) = (sect, random);
        // The functions draw their numbers when they run, not here. Names serve as keys for
        // NeverDone, so each must be unique. Where a side without full control would get an
        // exception, the edit asks FullControl first; the comparison with 0 is there just to make
        // an expression of the assignment. Asking a dictionary for a missing key is an edit too,
        // because it must change nothing that the other side could miss.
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
                // The end is a place too, hence the + 1, counted after the removal: of 3 disciples
                // 2 are left, and the index is 0, 1 or 2.
                sect.Disciples.Insert(random.Next(sect.Disciples.Count + 1), one);
            }),
            ["object moves to another's list"] = () => At(sect.Disciples, i =>
            {
                // Added before it is removed, since afterwards the index would mean the next
                // disciple or nobody.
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

    /// <summary>
    /// Begins with the names of all edits and loses each one that has run.
    /// </summary>
    public HashSet<string> NeverDone { get; }

    /// <summary>
    /// A new number from 0 to 4 at each reading. The small range makes keys such as 货3 come again,
    /// so that edits meet entries that exist.
    /// </summary>
    private int Few => random.Next(5);
    /// <summary>
    /// One time in three there is no text. The quotation mark is there to test escaping.
    /// </summary>
    private string? Text => random.Next(3) == 0 ? null : "弟子\"" + Few;

    /// <summary>One who is there already, though nobody may refer to him any more, or a new one.</summary>
    private Disciple Somebody
    {
        get
        {
            // Where conflicts are checked, the list is made anew from those the sect still
            // reaches.
            if (sect.Domain.EnableConflictCheck)
                people = [.. sect.EnumAllSaveables(ignoreNoPersistent: true).OfType<Disciple>()];
            // Takes a known one three times out of four. Otherwise somebody new comes, as often an
            // Elder as a Disciple.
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
            // Comes after the edit, so one that throws isn't counted as done.
            NeverDone.Remove(name);
        }
    }

    private void At<T>(SList<T> list, Action<int> edit)
    {
        // An empty list has no index to offer: random.Next(0) gives 0, and RemoveAt(0) would
        // throw.
        if (list.Count > 0)
            edit(random.Next(list.Count));
    }
}
