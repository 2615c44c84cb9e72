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

    private void Write(Type type, List<(string Name, Action Pack)> members)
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

    private List<(string Name, Action Pack)> Collect(Type type, Layer written, Spot spot)
    {
        var known = AuthoredClass.Of(type);
        var given = written.Members(text => Items(known, text, spot.From(written.Root)));
        var members = new List<(string, Action)>();
        foreach (var member in known.Members)
        {
            if (given.Remove(member.Name, out var value))
            {
                references.Names.Check(member, value, spot.In(member.Name));
                members.Add((member.Name, () => Value(member.Type, value, spot.In(member.Name))));
            }
            else if (references.Named(member, spot, written) is { } found)
                members.Add((member.Name, () => found(to)));
            else if (Mandatory.Is(type, member))
                problems.Add(written.Place, $"{spot.From(written.Root)}.{member.Name} must be set");
        }
        var names = known.Members.Select(static member => member.Name);
        foreach (var (name, value) in given)
        {
            var hint = Hint.For(name, names);
            problems.Add(value.Place, $"{spot.From(written.Root)} has no member {name} for authors{(hint == "" ? $"; {type.Name} has {string.Join(", ", names.DefaultIfEmpty("none"))}" : hint)}");
        }
        return members;
    }

    /// <summary>What a text sets of a class: the members of a map, the main one, or what a short form of a struct stands for.</summary>
    private IEnumerable<KeyValuePair<TextScalar, TextValue>> Items(AuthoredClass known, TextValue text, string where)
    {
        if (text is TextMap map)
            return map.Items.Where(item => item.Key.Value != "class");
        if (known.Type.IsValueType && Short(known, text) is { } values && values.Count <= known.Members.Count)
            return values.Select((value, i) => KeyValuePair.Create(new TextScalar(value.Place, known.Members[i].Name), value));
        if (known.Main is { } main)
            return [new(new(text.Place, main.Name), text)];
        if (text is not TextScalar { IsNothing: true })
            problems.Add(text.Place, $"{where} takes a {known.Type.Name}, written as {(known.Type == typeof(Color) ? "\"#C43A2A\"" : "a map of its members")}");
        return [];
    }

    /// <summary>The members in their order: as a list, as one number for all, a colour as #RRGGBB, a rotation as three angles.</summary>
    private static IReadOnlyList<TextValue>? Short(AuthoredClass known, TextValue text)
    {
        if (known.Type == typeof(Color) && text is TextScalar { Value: var name } && TryColor(name, out var color))
            return Texts(color.r, color.g, color.b, color.a);
        if (known.Type == typeof(Quaternion) && Numbers.Of(text) is [var x, var y, var z] && Quaternion.FromEuler(new(x, y, z)) is var turn)
            return Texts(turn.x, turn.y, turn.z, turn.w);
        return Numbers.TryReal(text, out _) ? [.. known.Members.Select(_ => text)] : (text as TextList)?.Items;

        TextValue[] Texts(params ReadOnlySpan<float> numbers)
        {
            var texts = new TextValue[numbers.Length];
            for (var i = 0; i < texts.Length; i++)
                texts[i] = new TextScalar(text.Place, numbers[i].ToString("R", CultureInfo.InvariantCulture));
            return texts;
        }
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
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (references.Find(type, written, spot) is { } found)
            found(to);
        else if (AuthoredMember.ElementOf(type) is { } element)
            List(element, written, spot);
        else if (written.Text is TextScalar text && (text.IsNothing ? Nothing(type) : Simple(type, text)))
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

    private bool Simple(Type type, TextScalar written)
    {
        var text = written.Value;
        switch (Type.GetTypeCode(type))
        {
            case TypeCode.String:
                to.Text(ContentSource.FullKey(text));
                return true;
            case TypeCode.Boolean when written.Truth is { } truth:
                to.Truth(truth);
                return true;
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
