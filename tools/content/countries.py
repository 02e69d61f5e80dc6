#!/usr/bin/python3
"""Writes the names of the countries in assets/configs/countries.csv in each language, and their alphabetical order.

    countries.py FILE
"""
import csv
import sys
from pathlib import Path

import icu

LANGUAGES = ["es", "zh", "ja", "vi"]  # the table has the English names
# ICU's names of these are longer than necessary.
SHORT = {
    "HK": ["Hong Kong", "香港", "香港", "Hồng Kông"],
    "MO": ["Macao", "澳门", "マカオ", "Macao"],
    "PS": ["Palestina", "巴勒斯坦", "パレスチナ", "Palestine"],
}


def translate(code):
    return SHORT.get(code) or [icu.Locale("", code).getDisplayCountry(icu.Locale(one)) for one in LANGUAGES]


def sort(column, language):
    """Returns the codes, sorted by the names in this language."""
    key = icu.Collator.createInstance(icu.Locale(language)).getSortKey
    return " ".join(sorted(names, key=lambda code: key(names[code][column])))


with (Path(__file__).parents[2] / "assets/configs/countries.csv").open(encoding="utf-8") as table:
    names = {row["ISO"]: [row["Name"], *translate(row["ISO"])] for row in csv.DictReader(table)}
with open(sys.argv[1], "w", encoding="utf-8") as file:
    texts = csv.writer(file, lineterminator="\n")
    texts.writerow(["id", "en", *LANGUAGES])
    texts.writerow(["locid.countries", " ".join(names), *(sort(i, one) for i, one in enumerate(LANGUAGES, 1))])
    texts.writerows([f"locid.country.{code}", *row] for code, row in names.items())
