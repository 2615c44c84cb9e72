/*
 * Holds a row of a config table, makes tables of such rows and reads them from a ProtoReader. The
 * ten plain members go through Read in one loop, while Tags, a list, is set and fetched through
 * delegates. Register tells the booster about both ways and about making the two kinds of list.
 * RowJson holds the generated JSON metadata for a whole list of rows.
 */
using System.Text.Json.Serialization;

namespace Serialization.Bench;

/// <summary>A row of a config table: mostly texts.</summary>
[ProtoContract]
public sealed class Row
{
    [ProtoMember(1)] public string Key { get; set; } = "";
    [ProtoMember(2)] public string Name { get; set; } = "";
    [ProtoMember(3)] public string Description { get; set; } = "";
    [ProtoMember(4)] public string Icon { get; set; } = "";
    [ProtoMember(5)] public string Prefab { get; set; } = "";
    [ProtoMember(6)] public string Condition { get; set; } = "";
    [ProtoMember(7)] public int Level { get; set; }
    [ProtoMember(8)] public int Cost { get; set; }
    [ProtoMember(9)] public float Factor { get; set; }
    [ProtoMember(10)] public bool Hidden { get; set; }
    [ProtoMember(11)] public List<string> Tags { get; set; } = [];

    /// <summary>
    /// Builds a new sequence each time it is asked. A row from Create has eight texts: six members
    /// and two tags.
    /// </summary>
    internal IEnumerable<string> Texts => [Key, Name, Description, Icon, Prefab, Condition, .. Tags];

    public static List<Row> Create(int count)
    {
        // The fixed seed makes the same table for the same count. The numbers are drawn in the
        // order the members are written below, so moving a member changes the data.
        var random = new Random(1);
        // D5 fills up with zeros: row 42 has the key Skill_00042. From 100000 on, keys get longer.
        return [.. Enumerable.Range(0, count).Select(i => new Row
        {
            Key = $"Skill_{i:D5}", Name = $"招式{random.Next(10_000)}", Description = $"对前方敌人造成{random.Next(500)}%攻击力的伤害，并使其眩晕{random.Next(9)}秒",
            Icon = $"Assets/Icons/Skill/{random.Next(1000)}.png", Prefab = $"Assets/Effects/{random.Next(1000)}.prefab",
            Condition = $"Level>={random.Next(60)}", Level = random.Next(100), Cost = random.Next(10_000),
            Factor = random.NextSingle(), Hidden = random.Next(2) == 0, Tags = [$"标签{random.Next(50)}", "近战"],
        })];
    }

    /// <summary>What generated accessors of the type look like.</summary>
    public static void Register(Booster booster)
    {
        booster.RegisterListNew(typeof(List<Row>), static cap => new List<Row>(cap));
        booster.RegisterListNew(typeof(List<string>), static cap => new List<string>(cap));
        // Tags is missing from the names given to RegisterRead, so it needs this setter and the
        // getter below.
        booster.RegisterSet(typeof(Row), nameof(Tags), static (target, value) => ((Row)target).Tags = (List<string>)value!);
        booster.RegisterGet(typeof(Row), nameof(Tags), static (target, _) => ((Row)target).Tags);
        // The place of a name here is its case in Read, from 0 for Key to 9 for Hidden, one less
        // than its ProtoMember number. A name put in the middle shifts the cases after it.
        booster.RegisterRead(typeof(Row), new([nameof(Key), nameof(Name), nameof(Description), nameof(Icon), nameof(Prefab), nameof(Condition), nameof(Level), nameof(Cost), nameof(Factor), nameof(Hidden)], static _ => new Row(), Read));
    }

    private static void Read(object target, DirectMembers members, ProtoReader reader)
    {
        var it = (Row)target;
        var source = new MemberSource(reader);
        // Goes on until the source has no more members, in whatever order they come. One that
        // doesn't come keeps its default. A number without a case would have its value left
        // unread, so each name in Register needs one.
        while (source.TryNext(members, out var member))
            switch (member)
            {
                case 0: it.Key = source.ReadString(); break;
                case 1: it.Name = source.ReadString(); break;
                case 2: it.Description = source.ReadString(); break;
                case 3: it.Icon = source.ReadString(); break;
                case 4: it.Prefab = source.ReadString(); break;
                case 5: it.Condition = source.ReadString(); break;
                case 6: it.Level = source.ReadInt32(); break;
                case 7: it.Cost = source.ReadInt32(); break;
                case 8: it.Factor = source.ReadSingle(); break;
                case 9: it.Hidden = source.ReadBoolean(); break;
            }
        source.End();
    }
}

[JsonSerializable(typeof(List<Row>))]
internal sealed partial class RowJson : JsonSerializerContext;
