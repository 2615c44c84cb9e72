using System.Globalization;
using System.Reflection;
using Engine;

namespace ContentBuild;

/// <summary>
/// Packs written values as the members they are for want them, and says what doesn't fit. After a problem the packed data is
/// worthless: the build ends without it.
/// </summary>
internal sealed class ValuePacker(ContentWriter to, References references, ClassLibrary classes, Problems problems)
{
    private delegate void Packing();

    /// <summary>The members of a component, record or asset; <see cref="ContentWriter.Record"/> or an object stands in front.</summary>
    public void Members(Type type, Layer written, Spot spot)
    {
        var members = Collect(type, written, spot);
        to.Count(members.Count);
        Write(type, members);
    }

    public void Record(Type wanted, Layer written, Spot spot)
    {
        if (ClassOf(wanted, written, spot) is not { } type)
            return;
        if (typeof(NodeGraph).IsAssignableFrom(type) && written.Text is TextMap graph)
            written = written with { Text = new GraphText(classes, problems).Expand(graph) };
        var members = Collect(type, written, spot);
        to.Record(type, members.Count);
        Write(type, members);
    }

    private void Write(Type type, List<(string Name, Packing Pack)> members)
    {
        foreach (var (name, pack) in members)
        {
            to.Member(type, name);
            pack();
        }
    }

    private Type? ClassOf(Type wanted, Layer written, Spot spot)
    {
        for (var layer = written; layer is not null; layer = layer.Below)
        {
            if ((layer.Text as TextMap)?.Find("class") is not TextScalar name)
                continue;
            if (classes.Find(name.Value, wanted, out var problem) is { } named)
                return named;
            problems.Add(name.Place, $"{spot.From(written.Root)}: {problem}");
            return null;
        }
        if (!wanted.IsAbstract)
            return wanted;
        problems.Add(written.Text.Place, $"{spot.From(written.Root)}: say which {wanted.Name}, \"class: …\"");
        return null;
    }

    private List<(string Name, Packing Pack)> Collect(Type type, Layer written, Spot spot)
    {
        var known = AuthoredClass.Of(type);
        var given = Expand(type, written) ?? written.Members(known.Main?.Name);
        given.Remove("class");
        var members = new List<(string, Packing)>();
        foreach (var member in known.Members)
        {
            if (given.Remove(member.Name, out var value))
                members.Add((member.Name, () => Value(member.Type, value, spot.In(member.Name))));
            else if (references.Named(member, spot, written) is { } found)
                members.Add((member.Name, () => found(to)));
            else if (Mandatory.Is(type, member))
                problems.Add(written.Place, $"{spot.From(written.Root)}.{member.Name} must be set");
        }
        foreach (var (name, value) in given)
            problems.Add(value.Place, $"{spot.From(written.Root)} has no member {name} for authors{Hint.For(name, known.Members.Select(member => member.Name))}");
        if (written.Text is TextScalar { IsNothing: false } && known.Main is null && Expand(type, written) is null)
            problems.Add(written.Text.Place, $"{spot.From(written.Root)}: a {type.Name} is written as a map of its members");
        return members;
    }

    /// <summary>The short forms of structs: a list of their members, one number for all, a colour as #RRGGBB, a rotation as three angles.</summary>
    private static Dictionary<string, Layer>? Expand(Type type, Layer written)
    {
        if (!type.IsValueType || written.Text is TextMap)
            return null;
        var names = AuthoredClass.Of(type).Members.Select(member => member.Name).ToList();
        IReadOnlyList<TextValue>? items = (written.Text as TextList)?.Items;
        if (type == typeof(Color) && written.Text is TextScalar { Value: var text } && TryColor(text, out var color))
            items = Texts(color.r, color.g, color.b, color.a);
        else if (type == typeof(Quaternion) && Numbers.Of(written.Text) is [var x, var y, var z] && Quaternion.FromEuler(new(x, y, z)) is var turn)
            items = Texts(turn.x, turn.y, turn.z, turn.w);
        else if (Numbers.TryReal(written.Text, out _))
            items = [.. names.Select(_ => written.Text)];
        return items is null || items.Count > names.Count ? null
            : items.Select((item, i) => (Name: names[i], Item: item)).ToDictionary(one => one.Name, one => new Layer(one.Item, written.Root));

        TextValue[] Texts(params float[] numbers) =>
            [.. numbers.Select(number => new TextScalar(written.Text.Place, number.ToString("R", CultureInfo.InvariantCulture)))];
    }

    private static bool TryColor(string text, out Color color)
    {
        if (text.StartsWith('#'))
            return Color.TryParse(text, out color);
        var named = typeof(Color).GetProperty(text, BindingFlags.Static | BindingFlags.Public | BindingFlags.IgnoreCase);
        color = named?.GetValue(null) is Color known ? known : default;
        return named is not null;
    }

    private void Value(Type type, Layer written, Spot spot)
    {
        type = Nullable.GetUnderlyingType(type) is { } inner ? inner : type;
        if (references.Find(type, written, spot) is { } found)
            found(to);
        else if (AuthoredMember.ElementOf(type) is { } element)
            List(element, written, spot);
        else if (written.Text is TextScalar text && (text.IsNothing ? Nothing(type) : Simple(type, text.Value)))
            return;
        else if (AuthoredMember.IsRecord(type) || written.Text is TextMap && typeof(Asset).IsAssignableFrom(type))
            Record(type, written, spot);
        else
            Refuse(type, written, spot);
    }

    private void List(Type element, Layer written, Spot spot)
    {
        if (written.Text is not TextList list)
        {
            problems.Add(written.Text.Place, $"{spot.From(written.Root)} takes a list");
            return;
        }
        to.List(list.Items.Count);
        for (var i = 0; i < list.Items.Count; i++)
            Value(element, new(list.Items[i], written.Root), spot.At(i));
    }

    private bool Nothing(Type type)
    {
        if (type.IsValueType)
            return false;
        if (type == typeof(string))
            to.Text("");
        else
            to.Nothing();
        return true;
    }

    private bool Simple(Type type, string text)
    {
        switch (Type.GetTypeCode(type))
        {
            case TypeCode.String:
                to.Text(text);
                return true;
            case TypeCode.Boolean:
                to.Truth(text is "true" or "yes" or "on");
                return text is "true" or "yes" or "on" or "false" or "no" or "off";
            case TypeCode.Single when float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var single):
                to.Single(single);
                return true;
            case TypeCode.Double when double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var real):
                to.Double(real);
                return true;
            case not TypeCode.Object when type.IsEnum && Enum.TryParse(type, text, ignoreCase: false, out var choice):
                to.Whole(Convert.ToInt64(choice, CultureInfo.InvariantCulture));
                return true;
            case not (TypeCode.Object or TypeCode.Single or TypeCode.Double) when !type.IsEnum && Whole(type, text) is { } whole:
                to.Whole(whole);
                return true;
            default:
                return false;
        }
    }

    private static long? Whole(Type type, string text)
    {
        try
        {
            return Convert.ToInt64(Convert.ChangeType(text, type, CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            return null;
        }
    }

    private void Refuse(Type type, Layer written, Spot spot)
    {
        var kind = type.IsEnum ? $"one of {string.Join(", ", Enum.GetNames(type))}"
            : type == typeof(bool) ? "true or false"
            : type == typeof(float) || type == typeof(double) ? "a number"
            : type.IsPrimitive ? "a whole number"
            : type == typeof(string) ? "a text"
            : $"a {type.Name}";
        var text = written.Text is TextScalar { Value: var value } ? $", not \"{value}\"{(type.IsEnum ? Hint.For(value, Enum.GetNames(type)) : "")}" : "";
        problems.Add(written.Text.Place, $"{spot.From(written.Root)} takes {kind}{text}");
    }
}
