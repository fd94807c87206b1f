"""Makes the tables of languages, countries, areas and scripts: as data that the game reads, with English names, and as enumerations.

Run:  apt-get install iso-codes && python3 content/locales/make.py
"""
import json
import os
import textwrap

ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../..")

# Areas of UN M49 that are no countries.
AREAS = {
    1: "World", 2: "Africa", 3: "North America", 5: "South America", 9: "Oceania", 11: "Western Africa", 13: "Central America",
    14: "Eastern Africa", 15: "Northern Africa", 17: "Middle Africa", 18: "Southern Africa", 19: "Americas", 21: "Northern America",
    29: "Caribbean", 30: "Eastern Asia", 34: "Southern Asia", 35: "South-eastern Asia", 39: "Southern Europe",
    53: "Australia and New Zealand", 54: "Melanesia", 57: "Micronesia", 61: "Polynesia", 142: "Asia", 143: "Central Asia",
    145: "Western Asia", 150: "Europe", 151: "Eastern Europe", 154: "Northern Europe", 155: "Western Europe",
    202: "Sub-Saharan Africa", 419: "Latin America and the Caribbean", 680: "Sark", 830: "Channel Islands",
}

# Scripts of ISO 15924 that came after the edition which the package has.
LATER_SCRIPTS = {
    "Cpmn": (402, "Cypro-Minoan"), "Dogr": (328, "Dogra"), "Elym": (128, "Elymaic"), "Gong": (312, "Gunjala Gondi"),
    "Gonm": (313, "Masaram Gondi"), "Hmnp": (451, "Nyiakeng Puachue Hmong"), "Maka": (366, "Makasar"),
    "Medf": (265, "Medefaidrin (Oberi Okaime)"), "Nand": (311, "Nandinagari"), "Nkdb": (85, "Naxi Dongba"),
    "Rohg": (167, "Hanifi Rohingya"), "Shui": (530, "Shuishu"), "Sogd": (141, "Sogdian"), "Sogo": (142, "Old Sogdian"),
    "Soyo": (329, "Soyombo"), "Wcho": (283, "Wancho"), "Zanb": (339, "Zanabazar Square"),
}


def package(standard):
    with open(f"/usr/share/iso-codes/json/iso_{standard}.json", encoding="utf-8") as file:
        return json.load(file)[standard]


def numeric(number):
    return f"_{int(number):03}"


def languages():
    for entry in package("639-2"):
        # "qaa-qtz" is a range.
        code = entry["alpha_3"][:3].upper()
        record = {"Name": entry["name"], "Alpha2": entry.get("alpha_2", "").upper(), "Alpha3B": entry.get("bibliographic", code).upper()}
        yield record | ({"Alpha3T": code} if "bibliographic" in entry else {})


def regions():
    for entry in package("3166-1"):
        name = entry.get("common_name", entry["name"])
        yield {"Name": name, "Alpha2": entry["alpha_2"], "Alpha3": entry["alpha_3"], "Numeric": numeric(entry["numeric"])}


def scripts():
    all_scripts = {entry["alpha_4"]: (int(entry["numeric"]), entry["name"]) for entry in package("15924")}
    for code, (number, name) in sorted((all_scripts | LATER_SCRIPTS).items(), key=lambda script: script_order(script[0].upper())):
        yield {"Name": name, "Alpha4": code.upper()}, number


def script_order(code):
    # These two stand the other way round, and stored data counts on it.
    return {"PLRD": "PIQD", "PIQD": "PLRD"}.get(code, code)


def write_table(path, member, records):
    lines = ",\n".join("  " + json.dumps({key: value for key, value in record.items() if value}, ensure_ascii=False) for record in records)
    with open(f"{ROOT}/resources/Configs/Localization/{path}.json", "w", encoding="utf-8") as file:
        file.write(f'{{"{member}": [\n{lines}\n]}}\n')


def codes(records, member, order=str):
    return sorted({record[member] for record in records if record.get(member)}, key=order)


def enumeration(name, members):
    body = textwrap.fill(", ".join(["None", *members]), 130, initial_indent="    ", subsequent_indent="    ")
    return f"enum class {name} : std::uint16_t\n{{\n{body}\n}};\n"


def main():
    all_languages = sorted(languages(), key=lambda record: record["Alpha3B"])
    countries = sorted(regions(), key=lambda record: record["Alpha2"])
    areas = [{"Name": name, "Numeric": numeric(number)} for number, name in AREAS.items()]
    all_scripts = list(scripts())
    script_records = [record for record, _ in all_scripts]

    spaces = {
        "LanguageCodes::ISO6391": {"Alpha2": codes(all_languages, "Alpha2")},
        "LanguageCodes::ISO6392": {"Alpha3B": codes(all_languages, "Alpha3B"), "Alpha3T": codes(all_languages, "Alpha3T")},
        "RegionCodes::ISO31662": {name: codes(countries, name) for name in ("Alpha2", "Alpha3", "Numeric")},
        "RegionCodes::UNM49": {"Numeric": codes(countries + areas, "Numeric")},
        "ScriptCodes::ISO15924": {
            "Alpha4": codes(script_records, "Alpha4", script_order),
            "Numeric": sorted(numeric(number) for _, number in all_scripts),
        },
    }
    check(spaces)

    write_table("ISO-639", "ISO-639", all_languages)
    write_table("ISO-3166", "ISO-3166", countries)
    write_table("UN-M49", "UN-M.49", areas)
    write_table("ISO-15924", "ISO-15924", script_records)
    with open(f"{ROOT}/src/localization/LocaleCodes.h", "w", encoding="utf-8") as file:
        file.write("#pragma once\n\n#include \"engine/base/Enum.h\"\n\n"
                   "// Made by content/locales/make.py. Numbers begin with an underscore. Stored data counts on the order.\n\n"
                   "// clang-format off\n")
        for space, enumerations in spaces.items():
            file.write(f"namespace game::{space}\n{{\n{''.join(enumeration(*one) for one in enumerations.items())}}}\n")
        file.write("// clang-format on\n\nnamespace engine\n{\n")
        for space, enumerations in spaces.items():
            for name, members in enumerations.items():
                file.write(f"template <>\ninline constexpr sEnumRange ENUM_RANGE<game::{space}::{name}>{{0, {len(members)}}};\n")
        file.write("}\n")


def check(spaces):
    """The places that stored data knows."""
    sizes = [len(members) for enumerations in spaces.values() for members in enumerations.values()]
    assert sizes == [184, 487, 20, 249, 249, 249, 282, 199, 199], sizes
    places = {
        "LanguageCodes::ISO6391 Alpha2": {"ES": 40, "HE": 57, "HI": 58, "ID": 66, "JA": 75, "KO": 85, "LA": 92, "TH": 159, "YI": 180, "ZH": 183},
        "RegionCodes::UNM49 Numeric": {"_419": 151},
        "ScriptCodes::ISO15924 Alpha4": {"HANS": 57, "PLRD": 138, "PIQD": 139},
    }
    for name, expected in places.items():
        space, kind = name.split()
        found = {code: spaces[space][kind].index(code) + 1 for code in expected}
        assert found == expected, found


main()
