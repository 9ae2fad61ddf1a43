using System.Text;

namespace Borvane.Game.Core;

/// <summary>
/// Joins letters with the accents that follow them as separate characters, because the fonts have most accented letters only as a whole.
/// <see cref="string.Normalize()"/> can't be used: without culture data it changes nothing.
/// </summary>
internal static class JoinedAccents
{
    private const char FirstSyllable = '\uAC00';
    private const char LastSyllable = '\uD7A3';
    private const int Vowels = 21;
    private const int Endings = 28;

    /// <summary>Each accent, the letters that can have it, and these letters with the accent.</summary>
    private static readonly (char Accent, string Letters, string Joined)[] Accents =
    [
        ('\u0300', "AEIOUWYaeiouwyÂÊÔÜâêôüĂăĒēŌōƠơƯưЕИеи", "ÀÈÌÒÙẀỲàèìòùẁỳẦỀỒǛầềồǜẰằḔḕṐṑỜờỪừЀЍѐѝ"),
        ('\u0301', "ACEILNORSUWYZaceilnorsuwyzÂÅÆÇÊÏÔÕØÜâåæçêïôõøüĂăĒēŌōŨũƠơƯưГКгк", "ÁĆÉÍĹŃÓŔŚÚẂÝŹáćéíĺńóŕśúẃýźẤǺǼḈẾḮỐṌǾǗấǻǽḉếḯốṍǿǘẮắḖḗṒṓṸṹỚớỨứЃЌѓќ"),
        ('\u0302', "ACEGHIJOSUWYaceghijosuwyẠạẸẹỌọ", "ÂĈÊĜĤÎĴÔŜÛŴŶâĉêĝĥîĵôŝûŵŷẬậỆệỘộ"),
        ('\u0303', "AEINOUYaeinouyÂÊÔâêôĂăƠơƯư", "ÃẼĨÑÕŨỸãẽĩñõũỹẪỄỖẫễỗẴẵỠỡỮữ"),
        ('\u0304', "AEGIOUYaegiouyÕÖÜõöüИУиуḶḷṚṛ", "ĀĒḠĪŌŪȲāēḡīōūȳȬȪǕȭȫǖӢӮӣӯḸḹṜṝ"),
        ('\u0306', "AEGIOUaegiouȨАЕЖИУаежиуẠạ", "ĂĔĞĬŎŬăĕğĭŏŭḜӐӖӁЙЎӑӗӂйўẶặ"),
        ('\u0307', "ACEGINSYZacegnsyzŚśŠšṢṣ", "ȦĊĖĠİṄṠẎŻȧċėġṅṡẏżṤṥṦṧṨṩ"),
        ('\u0308', "AEIOUWYaeiotuwyÕõŪūІАЕЖЗИОУЧЫЭаежзиоучыэіӘәӨө", "ÄËÏÖÜẄŸäëïöẗüẅÿṎṏṺṻЇӒЁӜӞӤӦӰӴӸӬӓёӝӟӥӧӱӵӹӭїӚӛӪӫ"),
        ('\u0309', "AEIOUYaeiouyÂÊÔâêôĂăƠơƯư", "ẢẺỈỎỦỶảẻỉỏủỷẨỂỔẩểổẲẳỞởỬử"),
        ('\u030A', "AUau", "ÅŮåů"),
        ('\u030B', "OUouУу", "ŐŰőűӲӳ"),
        ('\u030C', "ACDEGILNORSTUZacdeghiklnorstuzÜüʒ", "ǍČĎĚǦǏĽŇǑŘŠŤǓŽǎčďěǧȟǐǩľňǒřšťǔžǙǚǯ"),
        ('\u030F', "AEIORUaeioru", "ȀȄȈȌȐȔȁȅȉȍȑȕ"),
        ('\u0311', "AEIORUaeioru", "ȂȆȊȎȒȖȃȇȋȏȓȗ"),
        ('\u031B', "OUouÒÓÕÙÚòóõùúŨũỌọỎỏỤụỦủ", "ƠƯơưỜỚỠỪỨờớỡừứỮữỢợỞởỰựỬử"),
        ('\u0323', "ADEHILMNORSTUYZadehilmnorstuyzÂÊÔâêôĂăƠơƯưṠṡ", "ẠḌẸḤỊḶṂṆỌṚṢṬỤỴẒạḍẹḥịḷṃṇọṛṣṭụỵẓẬỆỘậệộẶặỢợỰựṨṩ"),
        ('\u0326', "STst", "ȘȚșț"),
        ('\u0327', "CEGKLNRSTcgklnrstĆćĔĕ", "ÇȨĢĶĻŅŖŞŢçģķļņŗşţḈḉḜḝ"),
        ('\u0328', "AEIOUaeiou", "ĄĘĮǪŲąęįǫų"),
        ('\u032E', "Hh", "Ḫḫ"),
        ('\u0331', "DLNRTdlnrt", "ḎḺṈṞṮḏḻṉṟṯ"),
        ('\u0653', "ا", "آ"),
        ('\u0654', "اوي", "أؤئ"),
        ('\u0655', "ا", "إ"),
        ('\u3099', "うかきくけこさしすせそたちつてとはひふへほゝウカキクケコサシスセソタチツテトハヒフヘホヽ", "ゔがぎぐげござじずぜぞだぢづでどばびぶべぼゞヴガギグゲゴザジズゼゾダヂヅデドバビブベボヾ"),
        ('\u309A', "はひふへほハヒフヘホ", "ぱぴぷぺぽパピプペポ"),
    ];

    private static readonly Dictionary<(char Letter, char Accent), char> Pairs = Accents
        .SelectMany(row => row.Letters.Zip(row.Joined, (letter, joined) => ((letter, row.Accent), joined)))
        .ToDictionary();

    /// <summary>Joins as many of the characters as possible, from left to right.</summary>
    public static string Join(string letter)
    {
        var joined = new StringBuilder(letter.Length);
        foreach (var next in letter)
        {
            if (joined.Length > 0 && TryJoin(joined[^1], next, out var whole))
                joined[^1] = whole;
            else
                joined.Append(next);
        }

        return joined.ToString();
    }

    private static bool TryJoin(char letter, char next, out char joined)
    {
        // Korean syllables are numbered by their first consonant, their vowel and their ending.
        if (letter is >= '\u1100' and <= '\u1112' && next is >= '\u1161' and <= '\u1175')
            joined = (char)(FirstSyllable + ((letter - '\u1100') * Vowels + next - '\u1161') * Endings);
        else if (letter is >= FirstSyllable and <= LastSyllable && next is > '\u11A7' and <= '\u11C2' && (letter - FirstSyllable) % Endings == 0)
            joined = (char)(letter + next - '\u11A7');
        else
            joined = Pairs.GetValueOrDefault((letter, next));

        return joined != default;
    }
}
