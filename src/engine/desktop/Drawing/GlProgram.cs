/*
 * Compiles and links the shaders with which everything is drawn, and makes the program current at
 * once. The two setters write to whichever program is current, so they rely on no other being put
 * in use. Vertices come with position, texture coordinates and tint; the effect's number chooses
 * how the texel is treated before it is multiplied by the tint.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>The one shader program: each <see cref="Effect"/> is a branch of it.</summary>
internal sealed unsafe class GlProgram
{
    /// <summary>
    /// The tint is premultiplied here, as the textures are, so that their product is premultiplied
    /// as well.
    /// </summary>
    private const string Vertex = """
        #version 330 core
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec2 uvIn;
        layout(location = 2) in vec4 tintIn;
        uniform mat4 camera;
        out vec2 uv;
        out vec4 tint;
        void main()
        {
            gl_Position = camera * vec4(position, 1.0);
            uv = uvIn;
            tint = vec4(tintIn.rgb * tintIn.a, tintIn.a);
        }
        """;

    // Textures arrive premultiplied, so that their edges stay clean when they are drawn larger or smaller.
    private const string Fragment = """
        #version 330 core
        in vec2 uv;
        in vec4 tint;
        uniform sampler2D picture;
        uniform int effect;
        out vec4 color;
        void main()
        {
            vec4 texel = texture(picture, uv);
            if (effect == 1)
                texel = texel.aaaa;
            else if (effect == 2)
                texel.rgb = vec3(dot(texel.rgb, vec3(0.299, 0.587, 0.114)));
            color = texel * tint;
        }
        """;

    private readonly GL gl;
    private readonly int camera, effect;

    public GlProgram(GL gl)
    {
        this.gl = gl;
        var program = gl.CreateProgram();
        Attach(ShaderType.VertexShader, Vertex);
        Attach(ShaderType.FragmentShader, Fragment);
        gl.LinkProgram(program);
        // The sampler is not set anywhere: it keeps its initial value 0, the texture unit that is
        // active by default.
        camera = gl.GetUniformLocation(program, "camera");
        effect = gl.GetUniformLocation(program, "effect");
        gl.UseProgram(program);

        void Attach(ShaderType type, string source)
        {
            var shader = gl.CreateShader(type);
            gl.ShaderSource(shader, source);
            gl.CompileShader(shader);
            if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
                throw new DesktopException($"The graphics driver refuses a shader: {gl.GetShaderInfoLog(shader)}");
            gl.AttachShader(program, shader);
            // Only marks the shader: it lives on while it is attached to the program.
            gl.DeleteShader(shader);
        }
    }

    /// <summary>
    /// Matrix4x4 is made for row vectors and stored by rows. Sent without transposing, its rows are
    /// read as columns, which suits the shader's camera * position.
    /// </summary>
    public Matrix4x4 Camera { set => gl.UniformMatrix4(camera, 1, false, (float*)&value); }

    /// <summary>
    /// The shader compares the number with 1 and 2; any other leaves the texel as it is.
    /// </summary>
    public Effect Effect { set => gl.Uniform1(effect, (int)value); }
}
