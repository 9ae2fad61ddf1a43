using Borvane.Engine;

namespace Borvane.Network;

/// <summary>A new value for one parameter of an animator: one byte for a bool or trigger, three for a float.</summary>
internal readonly record struct AnimatorOrder(int Place, AnimatorValue Value, bool IsFloat)
{
    private const int PlaceBits = 6;

    private enum Form
    {
        Off,
        On,
        Half,
        Int,
    }

    public static void Write(ByteWriter writer, AnimatorOrder order)
    {
        var form = order.Value.Bits switch
        {
            0 => Form.Off,
            1 => Form.On,
            _ => order.IsFloat ? Form.Half : Form.Int,
        };
        writer.WriteByte((byte)(order.Place | (int)form << PlaceBits));
        if (form == Form.Half)
            writer.WriteInt16(BitConverter.HalfToInt16Bits((Half)order.Value.AsFloat));
        else if (form == Form.Int)
            writer.WriteSigned(order.Value.Bits);
    }

    public static AnimatorOrder Read(ByteReader reader)
    {
        var head = reader.ReadByte();
        var place = head & (1 << PlaceBits) - 1;
        switch ((Form)(head >> PlaceBits))
        {
            case Form.Half:
                var value = (float)BitConverter.Int16BitsToHalf(reader.ReadInt16());
                if (!float.IsFinite(value))
                    reader.Fail("An animator parameter is not a finite number.");

                return new(place, value, true);
            case Form.Int:
                return new(place, reader.ReadInt32(), false);
            case var form:
                return new(place, form == Form.On, false);
        }
    }
}
