namespace KXFrameWork.SPojo.Tests;

/// <summary>A server and a client stay equal through differences alone.</summary>
public class SyncTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(2024)]
    public void Random_edits_arrive(int seed)
    {
        var random = new Random(seed);
        var (server, client) = Domains.Pair();
        var people = new List<Disciple>();
        for (var round = 0; round < 400; round++)
        {
            for (var edits = random.Next(6); edits > 0; edits--)
                Edit(server, people, random);
            // What is empty now has to arrive, too.
            var difference = server.GenerateSubmitStr();
            client.DiffUpdate(difference);
            Assert.Empty(client.LastWarnings);
            if (round % 100 == 50)
            {
                // A player who comes back has only what can be reached by then.
                client = Domains.Client();
                client.LoadRoot(server.SaveStrPublic());
                server.ClearSubmit();
            }
            Assert.Equal(Sorted(server.SavePublic()), Sorted(client.Root!.Save()));
        }
    }

    private static string Sorted(System.Collections.Hashtable save) => QuillJSONV2Facade.ToJsonByV2(save, sort: true);

    private static void Edit(Sect sect, List<Disciple> people, Random random)
    {
        Disciple? Somebody()
        {
            if (people.Count > 0 && random.Next(4) > 0)
                return people[random.Next(people.Count)];
            people.Add(random.Next(2) == 0 ? new Disciple(sect.Domain) : new Elder(sect.Domain));
            return people[^1];
        }

        var number = random.Next(5);
        var text = random.Next(3) == 0 ? null : "弟子\"" + number;
        switch (random.Next(22))
        {
            case 0: sect.Name = text; break;
            case 1: sect.Level = number; break;
            case 2: sect.Wealth = long.MaxValue - number; break;
            case 3: sect.Fame = number / 3.0; break;
            case 4: sect.Luck = number / 3f; break;
            case 5: sect.Founded = new DateTime(2000 + number, 1, 2, 3, 4, 5, DateTimeKind.Utc); break;
            case 6: sect.Place = new(number, -number / 7f, 1e-9f); break;
            case 7: sect.Master = random.Next(3) == 0 ? null : Somebody(); break;
            case 8: sect.Disciples.Add(Somebody()!); break;
            case 9 when sect.Disciples.Count > 0: sect.Disciples.RemoveAt(random.Next(sect.Disciples.Count)); break;
            case 10: sect.Disciples.Reverse(); break;
            case 11: sect.Scores.Add(long.MaxValue - number); break;
            case 12: sect.Scores.Clear(); break;
            case 13: sect.Rules.Add(text ?? ""); break;
            case 14: sect.Stock["货" + number] = random.Next(3); break;
            case 15: sect.Stock.Remove("货" + number); break;
            case 16: sect.Notes["记" + number] = text; break;
            case 17: sect.Seats["座" + number] = random.Next(3) == 0 ? null : Somebody(); break;
            case 18: Somebody()!.Strength = number; break;
            case 19: Somebody()!.Teacher = Somebody(); break;
            case 20: Somebody()!.Friends.Add(Somebody()!); break;
            case 21: sect.Secret = number; break;
        }
    }
}
