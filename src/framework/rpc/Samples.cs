/*
 * Provides sample messages for trying out serialization and calls: one with a list, a dictionary
 * and nullable texts, and two small ones that differ in their member names. Their text forms let a
 * sent and a received value be compared by eye.
 */
using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

/// <summary>Something to send in samples and tests.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ComplexSampleDTO
{
    public int Age { get; set; }
    public List<string>? Attrs { get; set; }
    public Dictionary<string, string>? KVs { get; set; }
    public string? Name { get; set; }

    /// <summary>The context that a service ran in.</summary>
    public string? Tolvar { get; set; }

    /// <summary>
    /// Leaves Attrs and Tolvar null, so the sample also covers members without a value.
    /// </summary>
    public static ComplexSampleDTO CreateMW() => new() { Age = 11, KVs = new() { ["xx"] = "yy" }, Name = "Merrow" };

    public string ToStringG() =>
        $"Age[{Age}] Name[{Name}] Attrs[{Attrs.JoinByComma()}] Kvs[{KXJsonFacade.ToJson(KVs)}] Tolvar[{Tolvar}]";
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ActionExtraDemoType
{
    public int Age { get; set; }
    public string? Name { get; set; }

    /// <summary>
    /// Age 5 with a null Name gives "5|".
    /// </summary>
    public override string ToString() => $"{Age}|{Name}";
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ActionExtraDemoTypeB
{
    public int AgeB { get; set; }
    public string? NameB { get; set; }

    public override string ToString() => $"{AgeB}|{NameB}";
}
