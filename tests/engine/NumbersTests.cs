using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class NumbersTests
{
    [Theory]
    [InlineData(2.9f, 2)]
    [InlineData(-2.9f, -2)]
    [InlineData(2147483648f, int.MinValue)]
    [InlineData(2147483520f, 2147483520)]
    [InlineData(-2147483648f, int.MinValue)]
    [InlineData(float.PositiveInfinity, int.MinValue)]
    [InlineData(float.NaN, int.MinValue)]
    public void A_float_outside_the_range_of_int_gives_the_lowest_int(float value, int expected)
    {
        Assert.Equal(expected, Numbers.ToInt32(value));
        Assert.Equal(expected, Numbers.ToInt32((double)value));
    }

    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(0, 1e-30f, false)]
    [InlineData(1000, 1000.0005f, true)]
    [InlineData(1000, 1000.01f, false)]
    public void Approximate_equality_depends_on_the_size_of_floats(float a, float b, bool expected) =>
        Assert.Equal(expected, Numbers.NearlyEqual(a, b));

    [Fact]
    public void Steps_towards_a_value_end_exactly_on_it()
    {
        Assert.Equal((0.3f, 1f, -1f), (Numbers.MoveTowards(0, 1, 0.3f), Numbers.MoveTowards(0.9f, 1, 0.3f), Numbers.MoveTowards(-0.9f, -1, 0.3f)));
        Assert.Equal(new Vector3(0, 0, 4), new Vector3(0, 3, 4).MoveTowards(new(0, 0, 4), 3));
        Assert.Equal(new Vector3(0, 2, 4), new Vector3(0, 3, 4).MoveTowards(new(0, 0, 4), 1));
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 200, 0)]
    [InlineData(330, 90, 45)]
    [InlineData(10, 350, 300)]
    public void Angles_survive_the_conversion_to_a_rotation_and_back(float x, float y, float z)
    {
        var angles = Rotations.FromEuler(new(x, y, z)).ToEuler();
        Assert.True(Vector3.Distance(new(x, y, z), angles) < 0.01f, $"{angles}");
    }

    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(-3, 0, 0.5f)]
    [InlineData(1, -5, 1)]
    [InlineData(0, 1, 0)]
    public void Looking_along_a_direction_points_there_with_the_head_up(float x, float y, float z)
    {
        var direction = new Vector3(x, y, z).Unit();
        var rotation = Rotations.Look(direction);

        Assert.True(Vector3.Distance(direction, Vector3.Transform(Vector3.UnitZ, rotation)) < 1e-4f);
        Assert.True(Vector3.Transform(Vector3.UnitY, rotation).Y >= -1e-4f);
        Assert.Equal(1, rotation.Length(), 1e-4f);
    }

    [Fact]
    public void Signed_angles_have_the_same_direction_as_yaw()
    {
        Assert.Equal(90, Vector3.UnitZ.SignedAngleTo(Vector3.UnitX, Vector3.UnitY), 0.01f);
        Assert.Equal(-90, Vector3.UnitX.SignedAngleTo(Vector3.UnitZ, Vector3.UnitY), 0.01f);
        Assert.Equal(90, Rotations.FromEuler(new(0, 350, 0)).AngleTo(Rotations.FromEuler(new(0, 80, 0))), 0.01f);
    }

    [Fact]
    public void A_line_intersects_a_plane_or_is_parallel_to_it()
    {
        var ground = Planes.Through(new(3, 1, 4), Vector3.UnitY * 2);
        Assert.Equal(4f, ground.Meet(new(0, 5, 0), -Vector3.UnitY));
        Assert.Equal(-4f, ground.Meet(new(0, 5, 0), Vector3.UnitY));
        Assert.Null(ground.Meet(new(0, 5, 0), Vector3.UnitX));
    }
}
