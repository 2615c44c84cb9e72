using System.Runtime.Serialization;
using System.Text.Json.Serialization;
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>An effect with its arguments: the trigger "hp" with "100#0.5".</summary>
public sealed class TriggerDelegate
{
    [XmlAttribute("name"), JsonInclude] public string? Name;
    [XmlAttribute("argvs"), JsonInclude] public string? ArgvsString;

    private string[]? split;

    public TriggerDelegate() { }

    [JsonConstructor]
    public TriggerDelegate(string? name, string? argvsString) => (Name, ArgvsString) = (name, argvsString);

    /// <summary>Without a text there are none.</summary>
    [XmlIgnore, JsonIgnore, IgnoreDataMember]
    public string[] Argvs => split ??=
        ArgvsString is null ? [] : [.. ArgvsString.Split('#').Select(argument => argument.StartsWith('.') ? "0" + argument : argument)];

    public string GetParamString(int index) => Argvs[index];

    /// <summary>A whole number, at least 0.</summary>
    public int GetParamInt(int index) =>
        Math.Max(0, Numbers.IsInt(Argvs[index], out var number) ? number : (int)Numbers.Double(Argvs[index]));

    /// <summary>0 when it can't be read.</summary>
    public double GetParamDouble(int index)
    {
        if (index < Argvs.Length
            && double.TryParse(Argvs[index], System.Globalization.CultureInfo.InvariantCulture, out var number))
            return number;
        KXUtils.LogError("某个trigger的参数个数配置错误:" + Name);
        return 0;
    }

    public void ResetArgvs(string? argvs) => (ArgvsString, split) = (argvs, null);

    /// <summary>Adds the arguments of the same effect, place by place. False when it isn't the same.</summary>
    public bool Merge(TriggerDelegate t)
    {
        if (t.Name != Name || t.Argvs.Length != Argvs.Length)
            return false;
        ResetArgvs(string.Join('#', Enumerable.Range(0, Argvs.Length).Select(i => (GetParamDouble(i) + t.GetParamDouble(i)).Text())));
        return true;
    }

    public override string ToString() => TriggerBean.Get(Name)?.desc is { } desc
        ? string.Format(System.Globalization.CultureInfo.InvariantCulture, desc, Argvs)
        : $"[词条: {Name}, 参数：{ArgvsString}]";
}
