namespace KXFrameWork.Common;

/// <summary>The formal address of the method that a call means, in rented characters: calls are many.</summary>
internal readonly ref struct MethodKey
{
    private readonly StringBuilderByAP text;

    public MethodKey(string method, ReadOnlySpan<string> types, bool isAsync)
    {
        text = StringBuilderByAP.Create("MethodKey");
        text.Append(method);
        text.Append('(');
        for (var i = 1; i < types.Length; i++)
        {
            if (i > 1)
                text.Append(", ");
            text.Append(types[i]);
        }
        text.Append("):");
        if (!isAsync)
            text.Append(types[0]);
        else if (types[0] == "System.Void")
            text.Append("System.Threading.Tasks.Task");
        else
        {
            text.Append("System.Threading.Tasks.Task`1[");
            text.Append(types[0]);
            text.Append(']');
        }
    }

    public ReadOnlySpan<char> Span => text.Buffer.AsSpan(0, text.Length);

    public static string Text(string method, ReadOnlySpan<string> types)
    {
        using var key = new MethodKey(method, types, isAsync: false);
        return key.Span.ToString();
    }

    public void Dispose()
    {
        var rented = text;
        rented.Dispose();
    }
}
