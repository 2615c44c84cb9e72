/*
 * Checks how the marks on a type decide which members are written, under which field numbers, and
 * when a value is left out. Numbered pairs objects with the hex of their whole message, and the
 * first theory compares the two. The second builds a Started from its arguments and also clones
 * it, so that reading is held to the same rules. The nested types are the messages, and their
 * initial values matter: a 9 in a member that should be passed over would show up in the bytes.
 */
using System.ComponentModel;
using System.Runtime.Serialization;
using System.Xml.Serialization;

namespace Serialization.Tests.Model;

public class ContractMarkTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(ContractMarkTests));

    public static TheoryData<object, string> Numbered => new()
    {
        // "Old" stands for d, between B and a.
        { new Public { a = 1, B = 2, d = 3, Pinned = 4 }, "0802 1003 1801 3804" },
        { new Hidden(5), "0805" },
        { new Data { Second = 2, First = 1 }, "5001 5802" },
        { new Xml { Number = 1, Names = ["a"] }, "1001 1A0161" },
        { new Both { Number = 1, Other = 2 }, "0802 4801" },
        { new One { Value = Renumbered.B }, "0863" },
    };

    [Theory]
    [MemberData(nameof(Numbered))]
    public void Give_members_their_numbers(object message, string hex) =>
        Assert.Equal(hex.Replace(" ", "", StringComparison.Ordinal), model.ToHex(message));

    [Theory]
    [InlineData(0, 5, false, "1000")]          // 0 isn't what a new object has
    [InlineData(20, 0, false, "0814 1000")]
    [InlineData(20, 7, true, "0814 1007 1801 2003")]
    public void Leave_out_only_what_a_new_object_has(int life, int level, bool withNote, string hex)
    {
        var message = new Started { Life = life, Level = level, Note = withNote ? 3 : 0, NoteSpecified = withNote, Secret = withNote ? 1 : 0 };
        // Life 0 is written because a new Started has 100, and Level 5 is left out because that is
        // its default, which gives 0800.
        if (life == 0)
            (message.Life, message.Level, hex) = (0, 5, "0800");
        Assert.Equal(hex.Replace(" ", "", StringComparison.Ordinal), model.ToHex(message));
        // NoteSpecified is not written itself, yet it has to match in the clone, so reading Note
        // must set it.
        Assert.Equivalent(message, model.DeepClone(message), strict: true);
    }

    /// <summary>
    /// Members without a number of their own are counted in ordinal order of their names: B, Old, a
    /// become 1, 2, 3. Pinned keeps 7, hence the tag 38.
    /// </summary>
    [ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
    public sealed class Public
    {
        public int a;
        public int B { get; set; }
        [ProtoMember(Name = "Old")] public int d;
        [ProtoMember(7)] public int Pinned;
        [ProtoIgnore] public int C = 9;
        [XmlIgnore] public int E = 9;
        public int Computed => a + B;
        public string Described => $"{a}";
        internal int Hidden = 9;
    }

    /// <summary>
    /// The captured constructor parameter is written as field 1, while the field behind the event
    /// is passed over.
    /// </summary>
    [ProtoContract(ImplicitFields = ImplicitFields.AllFields, SkipConstructor = true)]
    public sealed class Hidden(int number)
    {
        public event Action? Changed;
        public int Number => number;
        public void Change() => Changed?.Invoke();
    }

    /// <summary>
    /// The offset is added to Order, so First gets 10 (tag 50) and Second 11 (tag 58).
    /// </summary>
    [DataContract]
    [ProtoContract(DataMemberOffset = 10)]
    public sealed class Data
    {
        [DataMember(Order = 1)] public int Second;
        [DataMember(Order = 0)] public int First;
        public int Unmarked = 9;
    }

    [XmlType]
    public sealed class Xml
    {
        [XmlElement(Order = 2)] public int Number;
        [XmlArray(Order = 3)] public List<string>? Names;
        [XmlElement] public int Unnumbered = 9;
    }

    [DataContract]
    public sealed class Both
    {
        /// <summary>
        /// ProtoMember wins over the other two marks: the number is 9 (tag 48) instead of 3, and
        /// XmlIgnore doesn't hide the member.
        /// </summary>
        [ProtoMember(9), DataMember(Order = 3), XmlIgnore] public int Number;
        [DataMember(Order = 1)] public int Other;
    }

    [ProtoContract]
    public sealed class One
    {
        [ProtoMember(1)] public Renumbered Value;
    }

    /// <summary>
    /// B is 1 in memory but 99, hex 63, in the message.
    /// </summary>
    public enum Renumbered { A, [ProtoEnum(99)] B }

    [ProtoContract]
    public sealed class Started
    {
        [ProtoMember(1)] public int Life = 100;
        [ProtoMember(2), DefaultValue(5)] public int Level = 5;
        [ProtoMember(3)] public int Secret;
        [ProtoMember(4)] public int Note;
        [ProtoIgnore] public bool NoteSpecified;

        public bool ShouldSerializeSecret() => NoteSpecified;
    }
}
