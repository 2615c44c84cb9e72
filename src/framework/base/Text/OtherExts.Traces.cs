/*
 * Turns exceptions, stack traces and methods into text for logs. When DebugFileInfo.Has is true,
 * exceptions and traces get the platform's own text. Otherwise an exception is written as type and
 * message, then its inner exception by recursion, then its frames, each through FillSB. If writing
 * frames or a single method throws, the platform's text is returned instead.
 */
using System.Diagnostics;
using System.Reflection;
using System.Text;

namespace MLib;

public static partial class OtherExts
{
    /// <summary>The whole text for developers, a compact one for players' logs; see <see cref="DebugFileInfo"/>.</summary>
    public static string ToStringG(this Exception ex)
    {
        if (DebugFileInfo.Has)
            return ex.ToString();
        var text = new StringBuilder($"{ex.GetType().GetSourceName()}: {ex.Message}");
        // The recursion finishes the inner exception first, so its frames stand above those of the
        // exception around it.
        if (ex.InnerException is { } inner)
            text.Append(" ---> ").AppendLine(inner.ToStringG()).Append("--- End of inner exception stack trace ---");
        return text.AppendLine().Append(new StackTrace(ex, false).ToStringG()).ToString();
    }

    public static string ToStringG(this StackTrace st)
    {
        if (DebugFileInfo.Has)
            return st.ToString();
        try
        {
            var text = new StringBuilder();
            foreach (var frame in st.GetFrames())
            {
                // A frame may have no method; skipping it before the line break is added leaves no
                // empty line.
                if (frame.GetMethod() is not { } method)
                    continue;
                if (text.Length > 0)
                    text.AppendLine();
                method.FillSB(text, needRet: false);
            }
            return text.ToString();
        }
        catch (Exception)
        {
            return st.ToString();
        }
    }

    /// <inheritdoc cref="FillSB"/>
    public static string ToStringG(this MethodBase mi, bool needRet)
    {
        try
        {
            var text = new StringBuilder();
            mi.FillSB(text, needRet);
            return text.ToString();
        }
        catch (Exception)
        {
            return mi.ToString()!;
        }
    }

    /// <summary>Writes a method as in MyType.Load(string path, int mode):bool.</summary>
    public static void FillSB(this MethodBase method, StringBuilder stringBuilder, bool needRet)
    {
        // Methods declared on a module itself have no declaring type.
        if (method.DeclaringType is { } type)
            stringBuilder.Append(type.GetSourceName()).Append('.');
        stringBuilder.Append(method.Name);
        if (method.IsGenericMethod)
            stringBuilder.Append('<')
                .AppendJoin(", ", method.GetGenericArguments().Select(one => one.GetSourceName())).Append('>');
        var parameters = method.GetParameters()
            .Select(one => $"{one.ParameterType?.GetSourceName() ?? "<NA>"} {one.Name}");
        stringBuilder.Append('(').AppendJoin(", ", parameters).Append(')');
        // A constructor is a MethodBase but no MethodInfo, so it ends at the bracket even with
        // needRet.
        if (needRet && method is MethodInfo info)
            stringBuilder.Append(':').Append(info.ReturnType.GetSourceName());
    }
}
